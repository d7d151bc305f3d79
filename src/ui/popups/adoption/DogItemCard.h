#pragma once

#include "data/Dog.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Button;
class Label;
}    // namespace engine

namespace game {

class DogMapController;
class LatePicture;

// A breed in the list of the adoption: for sale, still locked, or adopted. Only the first can be tapped.
class DogItemCard : public Component {
public:
    void Init(const Dog& dog, bool isDogAdopted);
    void Unlock();
    const Dog* Breed() const { return dog; }
    bool DogIsUnlocked() const { return dogIsUnlocked; }

    void Tap();
    void AdoptWithoutCost();    // at the button's first tap
    void ShowRaceInfoBox();     // for a moment

    Event<DogItemCard&> OnTapDogItemCard;
    Event<DogType> OnAdoptWithoutCost;
    Event<DogType> OnItemCardVisible;    // once, when an unlocked card comes into view

    Ref<SceneObject> locked, unlocked, adopted, raceInfoBox;    // the box may be none
    Ref<LatePicture> dogLockedPicture, dogAdoptedPicture;
    Ref<SceneObject> dogMapPrefContainer;    // holds the model of a breed for sale
    Ref<Label> race, levelsToUnlock, price, raceInfo;
    Ref<Button> button;    // adopts for nothing
    std::string dogCategory = "Dog";

    void OnEnable() override;
    void OnFrame() override;

private:
    void ShowModel();
    std::string RaceName() const;

    const Dog* dog = nullptr;
    bool dogIsUnlocked = false;
    bool isLaidOut = false, isVisible = false;
    Ref<DogMapController> dogMapController;
    RoutineHandle hidingRaceInfo;
};

}    // namespace game
