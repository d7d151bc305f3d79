#include "DogStateMachine.h"

#include "app/sound/ISoundEventListener.h"
#include "app/util/AnimationUtils.h"
#include "engine/scene/SceneObject.h"
#include "home/dogs/actor/DogController.h"

namespace game {

void DogStateMachine::Running(bool value) {
    running = value;
    (running ? OnStateEnterCallback : OnStateExitCallback).Raise();
}

void DogStateMachine::OnStateEnter(Animator&, const StateInfo&) {
    if (!isSubStateMachine) Running(true);
}

void DogStateMachine::OnStateExit(Animator&, const StateInfo&) {
    if (!isSubStateMachine) Running(false);
}

void DogStateMachine::OnMachineEnter(Animator&) {
    isSubStateMachine = true;
    Running(true);
}

void DogStateMachine::OnMachineExit(Animator&) { Running(false); }

void DogStateMachine::Reset() {
    calls.Disconnect();
    OnStateEnterCallback.Clear();
    OnStateExitCallback.Clear();
}

void DogSpeciaStateMachine::OnStateEnter(Animator& animator, const StateInfo& state) {
    DogStateMachine::OnStateEnter(animator, state);
    if (auto* dog = animator.Host().FindAbove<DogController>()) PostSound(dog->specialAnimationSound);
}

void InteractionStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    OnExit.Raise(animator.Host().FindAbove<DogController>());
}

void DogAnimatorStateInOutInformer::OnStateEnter(Animator&, const StateInfo&) {
    entered = true;
    exited = false;
}

void DogObjectInteractionAnimationStateMachine::OnStateEnter(Animator& animator, const StateInfo& state) {
    DogAnimatorStateInOutInformer::OnStateEnter(animator, state);
    AnimationUtils::StateMachineBehaviourEntered.Raise(*this, animator);
}

void InLoopOutBehaviour::OnStateEnter(Animator& animator, const StateInfo& state) {
    DogAnimatorStateInOutInformer::OnStateEnter(animator, state);
    AnimationUtils::StateMachineBehaviourEntered.Raise(*this, animator);
}

}    // namespace game
