#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "home/dogs/objects/DogObjects.h"

// The behaviours by which a dog's mind learns how far its animations have got.
namespace game {

// ---- Behaviours that raise events

// Tells when its animator state begins and ends. Placed on a state machine, it tells of the whole machine, and not of
// the states inside.
class DogStateMachine : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override;
    void OnStateExit(Animator&, const StateInfo&) override;
    void OnMachineEnter(Animator&) override;
    void OnMachineExit(Animator&) override;

    // Subscribes the call until the next Reset.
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

// Plays the sound of the dog's special animation when that begins.
class DogSpeciaStateMachine : public DogStateMachine {
public:
    void OnStateEnter(Animator& animator, const StateInfo& state) override;
};

// Tells when a dog has finished sniffing at another, or being sniffed at.
class InteractionStateMachine : public StateBehaviour {
public:
    void OnStateExit(Animator& animator, const StateInfo&) override;

    Event<DogController*> OnExit;
};
class InteractionSourceStateMachine : public InteractionStateMachine {};
class InteractionTargetStateMachine : public InteractionStateMachine {};

// ---- Behaviours that keep flags for others to read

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

// On each phase of an animation in which an object carries the dog. It too makes itself known by
// `AnimationUtils::StateMachineBehaviourEntered`.
class InLoopOutBehaviour : public DogAnimatorStateInOutInformer {
public:
    InLoopOutBehaviour(bool isLoop, bool isLastPhase) : isLoop(isLoop), isLastPhase(isLastPhase) {}
    void OnStateEnter(Animator& animator, const StateInfo& state) override;

    bool isLoop, isLastPhase;
};

}    // namespace game
