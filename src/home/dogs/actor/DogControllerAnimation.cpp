#include "DogController.h"

#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"
#include "home/dogs/animator/DogStateMachine.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"

namespace game {

void DogController::SetParameter(NameHash parameter, int value) {
    if (animator && animator->Declares(parameter)) animator->SetInt(parameter, value);
}

void DogController::SetTrigger(NameHash trigger, bool value) {
    if (!animator || !animator->Declares(trigger)) return;
    if (value) animator->SetTrigger(trigger);
    else animator->ResetTrigger(trigger);
}

void DogController::ForgetInterruptions() {
    if (!IsPoseAnim(DogsAnimatorsParams::stateStand) && !IsPoseAnim(DogsAnimatorsParams::move)) return;
    SetTrigger(DogsAnimatorsParams::cancelAnimationTrigger, false);
    SetTrigger(DogsAnimatorsParams::exitLoop, false);
}

bool DogController::IsStandingStill() const {
    return IsPoseAnim(DogsAnimatorsParams::stateStand) && PoseAnim().time >= 1 &&
           animator->TransitionProgress(baseLayer) == 1;
}

void DogController::ResetAnimState() {
    animator->Rebind();
    if (animator->Declares(DogsAnimatorsParams::poseStand)) animator->Play(DogsAnimatorsParams::poseStand, baseLayer);
    for (auto* behaviour : animator->FindBehaviours<DogStateMachine>()) behaviour->Reset();
}

void DogController::PlayAnim(NameHash state) {
    animator->Rebind();
    animator->Play(state, baseLayer);
}

void DogController::Translate(Vector3 translation, Vector3 degrees, float seconds) {
    if (translation != Vector3{})
        Move(Host(), Host().Position() + Host().WorldRotation() * Vector3{translation.y, 0, translation.z}, seconds);
    if (degrees != Vector3{}) RotateBy(Host(), degrees, seconds);
}

// ---- Animations with objects

void DogController::NewObjectAnimation(int intRandomProperty, Callback onComplete) {
    DisableLookAt();
    auto* behaviour = animator->FindBehaviour<DogStateMachine>();
    if (!behaviour) return onComplete();
    ForgetInterruptions();
    SetParameter(DogsAnimatorsParams::newObjectRandom, intRandomProperty);
    SetTrigger(DogsAnimatorsParams::newObject);
    behaviour->Add(behaviour->OnStateEnterCallback, [this] { PostSoundEvent("DogObjectParty"); });
    behaviour->Add(behaviour->OnStateExitCallback, std::move(onComplete));
}

void DogController::FinishNewObjectAnim() {
    SetTrigger(DogsAnimatorsParams::newObject, false);
    if (auto* behaviour = animator->FindBehaviour<DogStateMachine>()) behaviour->Reset();
}

DogInteractableDogStateMachine* DogController::BehaviourOf(DogInteractableAction action) const {
    auto all = animator->FindBehaviours<DogInteractableDogStateMachine>();
    auto found = std::ranges::find(all, action, &DogInteractableDogStateMachine::dogInteractableAction);
    return found == all.end() ? nullptr : *found;
}

void DogController::StartInteractableAnim(DogInteractableAction action, Callback onComplete, Callback onReady) {
    auto* behaviour = BehaviourOf(action);
    if (!behaviour) return onComplete();
    ForgetInterruptions();
    SetParameter(NameOf(action), true);
    if (onReady) behaviour->Add(behaviour->OnStateEnterCallback, std::move(onReady));
    behaviour->Add(behaviour->OnStateExitCallback, std::move(onComplete));
}

void DogController::FinishInteractableAnim(DogInteractableAction action) {
    if (auto* behaviour = BehaviourOf(action)) behaviour->Reset();
    if (animator->IsInitialised()) SetParameter(NameOf(action), false);
}

// ---- Animations with other dogs

void DogController::Smell(bool isSource, int value) {
    using DogsAnimatorsParams::smellOtherDogSource, DogsAnimatorsParams::smellOtherDogTarget;
    if (animator->Declares(smellOtherDogSource) && animator->Declares(smellOtherDogTarget))
        animator->SetInt(isSource ? smellOtherDogSource : smellOtherDogTarget, value);
}

void DogController::FinishSmellOtherDog() {
    Smell(true, 0);
    Smell(false, 0);
}

}    // namespace game
