#pragma once

#include "data/DogTypes.h"
#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
class Sprite;
}    // namespace engine

namespace game {

class DogController;
class LatePicture;

// The card of an adopted dog. The animator on its object has the switch "on".
class DogItem2D : public Component {
public:
    const std::string& DogName() const { return name; }
    void DogName(std::string value);
    void DogPortrait(const Sprite* sprite);
    void RefreshLabelName();
    void RefreshSprite(const Sprite* sprite);

    void Tap();    // nothing for a dog that isn't in the yard
    void ChangeDogName() { OnChangeDogName.Raise(*this); }

    Event<DogController&> OnTap;
    Event<DogItem2D&> OnChangeDogName;

    int ID = 0;    // of the dog's record in the savegame
    game::DogType DogType{};
    bool Selected = false;
    Ref<DogController> ItemDogController;

    Ref<Label> dogName;
    Ref<LatePicture> dogScreenshot;

    void OnEnable() override;
    void OnFrame() override;

private:
    std::string name;
    const Sprite* dogPortrait = nullptr;
};

}    // namespace game
