#pragma once

#include "home/builder/elements/AbstractDogObject.h"
#include "home/builder/elements/BuilderInteractionPoints.h"

namespace engine {
class ParentConstraint;
}

namespace game {

class BuilderElement;

// What a dog can do at an object. Each name is also that of a bool of the dog's animator.
enum class DogInteractableAction { Chew, Eat, House, Teeter, ConeX1, ConeX2, PoleX5, PoleX3 };

// An object at which a dog plays an animation.
class DogInteractableObject : public AbstractDogObject {
public:
    bool IsUsableInCircuit() const override { return usableInCircuit; }
    const Points* GetInteractablePointsForDogSize(DogSize size) const override;
    bool IsInvertedFrom(const SceneObject& point, DogSize size) const;

    DogInteractableAction action{};
    bool usableInCircuit = false;
    bool invertAnimationOnSecondPoint = false;    // and on all later ones
    std::vector<DogInteractionByDogSize> interactablePointsByDogSize;
};

// An object that a dog crosses from one of its points to another.
class DogCircuitElement : public AbstractDogObject {
public:
    bool IsUsableInCircuit() const override { return true; }
    const Points* GetInteractablePointsForDogSize(DogSize size) const override;

    Ref<ParentConstraint> L_Bone, R_Bone;
    DogMoveType moveType = DogMoveType::Creep;
    std::vector<DogInteractionByDogSize> interactablePointsByDogSize;
};

struct DogCatchableObjectConfigByDogSize : AbstractDogObject::DogInteractionByDogSize {
    float delayCatchTime = 0, catchTime = 0;    // seconds
    RelativePosition relativePosition = RelativePosition::Front;
};

// A toy that a dog picks up.
class DogCatchableObject : public AbstractDogObject {
public:
    enum class CatchableObjectType { Ball, Disc, Rugby, Stick, Bigball };
    using Configs = std::vector<DogCatchableObjectConfigByDogSize>;

    const Points* GetInteractablePointsForDogSize(DogSize size) const override;
    Configs GetInteractablePointsOfSize(DogSize size) const;
    void SetParentConstrains(SceneObject* carrier);    // null lets it go

    void OnCreate() override;

    CatchableObjectType catchableObjectType{};
    Vector3 constraintOffset;
    Ref<BuilderElement> builderElement;
    Ref<ParentConstraint> parentConstraint;
    Configs interactablePointsByDogSize;
};

}    // namespace game
