#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "home/dogs/objects/DogObjects.h"

// The behaviours by which a dog's mind learns how far its animations have got.
namespace game {

// ---- Those that call back

// Tells when its state begins and ends. On a machine it tells of that, and not of the states inside.
class DogStateMachine : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override;
    void OnStateExit(Animator&, const StateInfo&) override;
    void OnMachineEnter(Animator&) override;
    void OnMachineExit(Animator&) override;

    // A call that lasts until the next Reset.
    void Add(Event<>& callback, std::function<void()> call) { calls += callback.Subscribe(std::move(call)); }
    void Reset();    // ends all subscriptions

    Event<> OnStateEnterCallback, OnStateExitCallback;
    bool running = false;
    bool isSubStateMachine = false;

private:
    void Running(bool value);

    Connections calls;
};

class BreakStateMachine : public DogStateMachine {
public:
    explicit BreakStateMachine(int numBreakAnims = 1) : numBreakAnims(numBreakAnims) {}

    int numBreakAnims;
};

class DogCatchObjectAnimStateMachine : public DogStateMachine {
public:
    explicit DogCatchObjectAnimStateMachine(DogCatchableObject::CatchableObjectType type)
        : objectCatchableObjectType(type) {}

    DogCatchableObject::CatchableObjectType objectCatchableObjectType;
};

class DogInteractableDogStateMachine : public DogStateMachine {
public:
    explicit DogInteractableDogStateMachine(DogInteractableAction action) : dogInteractableAction(action) {}

    DogInteractableAction dogInteractableAction;
};

// Also plays the sound of the dog's special animation.
class DogSpeciaStateMachine : public DogStateMachine {
public:
    void OnStateEnter(Animator& animator, const StateInfo& state) override;
};

// On the states in which one dog sniffs at another, and is sniffed at.
class InteractionStateMachine : public StateBehaviour {
public:
    void OnStateExit(Animator& animator, const StateInfo&) override;

    Event<DogController*> OnExit;
};
class InteractionSourceStateMachine : public InteractionStateMachine {};
class InteractionTargetStateMachine : public InteractionStateMachine {};

// ---- Those that are asked

class DogAnimatorStateInOutInformer : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override;
    void OnStateExit(Animator&, const StateInfo&) override { exited = true; }
    virtual void Reset() { entered = exited = false; }

    bool entered = false, exited = false;
};

// Which of a dog's bones carries a toy.
enum class InteractionConstraint { ToyBone, MouthBone, FeetBone };

// On a state in which the dog plays at an object. It makes itself known by
// `AnimationUtils::StateMachineBehaviourEntered`.
class DogObjectInteractionAnimationStateMachine : public DogAnimatorStateInOutInformer {
public:
    explicit DogObjectInteractionAnimationStateMachine(float seconds = 0, InteractionConstraint bone = {})
        : timeToChangeWeightForConstraint(seconds),
          interactionConstraint(bone) {}
    void OnStateEnter(Animator& animator, const StateInfo& state) override;

    float timeToChangeWeightForConstraint;
    InteractionConstraint interactionConstraint;
};

// On each phase of a play in which the dog is carried. It makes itself known likewise.
class InLoopOutBehaviour : public DogAnimatorStateInOutInformer {
public:
    InLoopOutBehaviour(bool isLoop, bool isLastPhase) : isLoop(isLoop), isLastPhase(isLastPhase) {}
    void OnStateEnter(Animator& animator, const StateInfo& state) override;

    bool isLoop, isLastPhase;
};

}    // namespace game
