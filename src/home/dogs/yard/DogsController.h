#pragma once

#include "data/DogConfiguration.h"
#include "home/builder/grid/GridTypes.h"
#include "home/dogs/machine/BaseDogState.h"

namespace engine {
class Particles;
}

namespace game {

struct AdoptedDog;
class DogBalloon;
class DogBalloonThoughts;
class DogsDataManagerService;

// Owns the dogs of the yard: brings them in, knows which one the player has chosen, passes on orders, pauses them all,
// and shows their names and thoughts.
//
//     if (auto* dog = dogs.TryToSelectDog(tapped)) dogs.MoveToPoint(tapped, dog, DogMoveType::Run);
class DogsController : public Component {
public:
    void Init();

    // Bringing dogs in, and removing them. A record whose breed isn't in the catalogue gets no dog. Loading skips
    // records whose dog is already in the yard.
    void LoadDogListToYard(const std::vector<std::shared_ptr<AdoptedDog>>& dogsList);
    DogController* AddDogToYard(std::shared_ptr<AdoptedDog> adoptedDog, bool newDog);    // null without a breed
    void ReorganizeDogs(const DogController* exceptDog = nullptr);    // moves dogs out of what was built on them
    void RemoveAllDogs();
    SceneObject* GetDog(const AdoptedDog& adoptedDog) const;    // that of this very record, or null

    // The chosen dog
    DogController* TryToSelectDog(Vector3 point);    // the nearest, unless one is chosen; null in an empty yard
    void SelectDog(DogController& dog);
    void UnselectCurrentDog();
    void Reset() { UnselectCurrentDog(); }
    void ShowCurrentSelectIcon();
    void ShowCurrentDogName();
    void MoveToPoint(Vector3 point, DogController* dog, DogMoveType moveType);
    void ShowPointFX(Vector3 point);

    // All dogs
    void PauseAllDogs(bool hideDogs, const DogController* exceptFor = nullptr);
    void ResumeAllDogs(bool showDogs, const DogController* exceptFor = nullptr);
    void HideDogs(const DogController* exceptDog = nullptr);
    void ShowDogs();
    void ShowReaction(DogReactionType reactionType);
    void HideAllBalloons();
    std::vector<BaseDogState*> GetCurrentDogActiveStates() const;    // null for a state of another kind

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { interactions = {}; }

    static inline Event<DogController&> OnDogSelected, OnDogUnselected;
    Event<> OnNewDogAdopted;
    Event<SceneObject*> OnNewBuilderActionComplete;    // for others to raise

    std::vector<Ref<DogController>> currentDogs;    // in the order of their coming
    Ref<DogController> dogSelected;

    Ref<SceneObject> dogsContainer, dogBalloonSpawnZone;
    Ref<DogBalloon> dogBalloon;    // these three are templates
    Ref<DogBalloonThoughts> dogBalloonThoughts;
    Ref<SceneObject> moveToPointFX;
    Ref<BuilderController> builderController;
    const DogConfiguration* dogConfiguration = nullptr;

private:
    void GreetNewDog(DogController& newDog);
    void ShowThoughts(DogController& dog, BaseDogElementInteractionState::Thing thing);

    DogsDataManagerService* dogsDataManagerService = nullptr;
    Ref<SceneObject> moveToPointFXInstance;
    bool areAllHidden = false;    // a dog that arrives meanwhile has to be hidden too
    Connections interactions;
};

}    // namespace game
