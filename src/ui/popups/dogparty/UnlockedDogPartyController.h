#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <functional>

namespace engine {
class Animator;
class Group;
class Label;
}    // namespace engine

namespace game {

struct Dog;
class DogMapController;

// Beside the popup of a won level, the dog that the level has unlocked celebrates. Copy its template, `Init` it (it may
// be inactive), activate it and `RunParty`.
class UnlockedDogPartyController : public Component {
public:
    static constexpr std::string_view templatePath = "dogs/party";

    void Init(const Dog& dog);
    void RunParty(std::function<void()> onComplete = {});
    void Continue();    // cuts the dance short
    void Close();

    // Called by the events of its animation.
    void StartDogAnim();
    void FinishDogAnim();

    void OnCreate() override;
    void OnFrame() override;

    Ref<SceneObject> dogContainer;    // its group gives the dog's alpha
    Ref<Label> breedLabel;
    const Dog* dogUnlocked = nullptr;
    Ref<DogMapController> dogMapPrefInstance;

private:
    Ref<Animator> animator;
    Ref<Group> canvasGroup;
};

}    // namespace game
