#pragma once

#include "home/builder/elements/BuilderInteractionPoints.h"
#include "home/dogs/states/play/AnimatedState.h"

namespace engine {
class ParentConstraint;
}

// What a dog does with an object once it has got there. If the object is missing or disappears, the dog decides anew.
namespace game {

class DogPlayState : public AnimatedDogState {
public:
    void Exit(NodeFSMState* nextState) override;

protected:
    bool Begin(const Parameters& parameters, Parameters::Key infoKey);    // false when it has left again
    void TellObject(bool isInAction, bool fromRight = false) const;
    BuilderElement3D* Element() const { return builderElementInfo.builderElement.Get(); }

    BuilderInteractionInfo builderElementInfo;
};

// The dog eats, sniffs or digs at the object, or carries a part of it about.
class DogObjectInteractionAnimationState : public DogPlayState {
public:
    enum class Params { BuilderElement };    // a BuilderInteractionInfo

    void Enter(const Parameters& parameters) override;
    void Update() override;
    void Exit(NodeFSMState* nextState) override;

private:
    struct Toy {
        Ref<ParentConstraint> constraint;
        Vector3 position;    // as it lay in its object
        Rotation rotation;
        Vector3 scale;
        float secondsToTake = 0;
    };

    void OnPhase(DogAnimatorStateInOutInformer& phase) override;
    void FindToy();
    void Carry(float weight);
    void Burn(bool on) const;

    Toy toy;
    Tween carrying;
};

// The object moves the dog: through itself, or in, on for a while, and out again.
class InteractionDogMovedByObjectState : public DogPlayState {
public:
    enum class Params { BuilderElement, LoopExitTime };    // a BuilderInteractionInfo, and seconds
    static constexpr Vector3 rotationOffsets{90, 0, 0};    // from the object's bone to the dog

    void Enter(const Parameters& parameters) override;
    void Update() override;
    void Exit(NodeFSMState* nextState) override;

private:
    static constexpr float untilInterrupted = -1;

    void OnPhase(DogAnimatorStateInOutInformer& phase) override;
    void GetOn();
    bool IsFromRight() const { return builderElementInfo.relativePositionToInteract == RelativePosition::Back; }

    float loopExitTime = untilInterrupted, accumTimeInLoop = 0;
    bool isLoop = false;
};

}    // namespace game
