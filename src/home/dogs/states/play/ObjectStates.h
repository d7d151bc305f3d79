#pragma once

#include "home/dogs/machine/BaseDogState.h"
#include "home/dogs/objects/DogObjects.h"

// The states in which a dog goes to an object. Which one it enters depends on the kind of object.
namespace game {

// Sends the dog on a walk to a toy, at whose end it plays.
class DogCatchObjectState : public BaseDogElementInteractionState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;

private:
    Ref<DogCatchableObject> dogCatchableObject;
    float initialHeight = 0;
};

// Walks to an object and plays its action there, which nothing cuts short once it has begun.
class DogObjectInteractionState : public BaseDogElementInteractionState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;
    void TryCancel() override;
    bool IsCancellable() const override { return !isAnimReady; }

    NodePort dogInteractableObjectIn{this};    // overrules the target in the parameters

private:
    void OnMoveFinish();
    void OnReady();

    Ref<DogInteractableObject> dogInteractableObject;
    DogInteractableAction action{};
    bool isAnimReady = false, inverseAnimation = false;
};

// Walks up to an object that dogs can't use, and is glad about it.
class DogObjectWithoutInteractionState : public BaseDogElementInteractionState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;

    int numAnims = 2;

private:
    void Celebrate();

    Ref<BuilderElement> builderElement;
};

// Puts the dog beside an object (without parameters: any), and hands on to the first state at its exit that fits.
class DogNewObjectState : public BaseDogState {
public:
    enum class Params { Target };    // a Ref<BuilderElement>

    void Enter(const Parameters& parameters) override;
    void GoToNextState() override;
    void Exit(NodeFSMState* nextState) override;
    bool IsCancellable() const override { return false; }

private:
    bool PlaceDog();

    Ref<BuilderElement> builderElement;
};

}    // namespace game
