#pragma once

#include "data/DogConfiguration.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Animator;
}

namespace game {

class BuilderElement;
class DogController;

// A dog as its surroundings know it.
class YardDog : public Component {
public:
    Ref<BuilderElement> currentBuilderElementInteraction;
    bool isInteractingWithObjectNow = false;    // not just on its way to it
};

// Beside an element of the yard that dogs can use: what kind of use it offers, and where a dog stands for it.
class AbstractDogObject : public Component {
public:
    using Points = std::vector<Ref<SceneObject>>;    // each turned as the dog has to face
    struct DogInteractionByDogSize {
        Points interactablePoints;
        DogSize dogSize = DogSize::All;
    };

    virtual bool IsUsableInCircuit() const { return false; }
    virtual const Points* GetInteractablePointsForDogSize(DogSize size) const = 0;    // null when it has none

    // The points for dogs of that size, or else those for all sizes.
    const Points* GetInteractablePointsByDogSize(DogSize size) const {
        auto* points = GetInteractablePointsForDogSize(size);
        return points ? points : GetInteractablePointsForDogSize(DogSize::All);
    }

    void LaunchAnim(const DogConfiguration::SizeConfig& sizeConfig, bool inverseAnim) const;    // needs an `animator`

    Ref<Animator> animator;
    Ref<DogController> currentDogIn;
};

}    // namespace game
