#include "DogBehaviours.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/balloons/DogReactionController.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"

namespace game {

static DogController* DogOf(const Animator& animator) { return animator.Host().FindAbove<DogController>(); }

static int DrawFromTo(int least, int most) { return The<Random>().Range(least, most + 1); }

template<class Marker> static int DrawOneOf(const Animator& animator) {
    return DrawFromTo(1, static_cast<int>(animator.FindBehaviours<Marker>().size()));
}

// ---- Behaviours that act on the dog

void DogAnimatorInfoSetterStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    if (auto* info = animator.Host().FindAbove<DogAnimatorInfo>()) info->ChangeState(animatorState);
}

void ReactionStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    if (auto* reactions = animator.Host().FindAbove<DogReactionController>()) reactions->ShowReaction(dogReactionType);
}

void ReactionStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    if (auto* reactions = animator.Host().FindAbove<DogReactionController>()) reactions->StopReaction(dogReactionType);
}

void ChangeRootMotionStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    auto* dog = DogOf(animator);
    if (!dog || !dog->dogPivot) return;
    if (!root) root = &dog->dogPivot->Host();
    startPosition = root->Position();
    startYaw = root->WorldRotation().Angles().y;
    if (disableNavMeshAgentOnEnter) dog->DisableNavMeshAgent();
}

void ChangeRootMotionStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    auto* dog = DogOf(animator);
    if (!dog || !root) return;
    auto& body = dog->Host();
    Vector3 way = root->Position() - startPosition;
    body.WorldRotation(Rotation::Yaw(root->WorldRotation().Angles().y - startYaw) * body.WorldRotation());
    body.Position(body.Position() + Vector3{way.x, 0, way.z});
    if (enableNavMeshAgentOnExit) {
        dog->RestoreNavMeshAgent();
        dog->navMeshAgent->Warp(body.Position());
    }
    if (dog->dogPivot) dog->dogPivot->UpdatePosition();
}

void DogMoveStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    LogDebug("New DogState OnMoveFinish");
    animator.SetTrigger(DogsAnimatorsParams::moveFinish);
    if (auto* dog = DogOf(animator); dog && maxSpeedOnStart) dog->SetMaxSpeed();
}

void DogTranslationStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    if (auto* dog = DogOf(animator)) dog->Translate(translation, rotation, time);
}

// ---- Behaviours that act on the animator's layers

void ChangeLayerStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    int layer = animator.LayerIndex(layerName);
    weightBefore = animator.LayerWeight(layer);
    animator.LayerWeight(layer, layerWeight);
}

void ChangeLayerStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    animator.LayerWeight(animator.LayerIndex(layerName), weightBefore);
}

void HeadDefaultStateMachine::Fade(Animator& animator, int layer, float weight) {
    fade.Kill();
    fade = Change(animator.LayerWeight(layer), weight, transitionTime, [&animator, layer](float now) {
               animator.LayerWeight(layer, now);
           }).Target(animator);
}

// ---- Behaviours that act on the animator's parameters

void HeadStateMachine::OnStateUpdate(Animator& animator, const StateInfo& state) {
    if (state.time >= 0.99f && animator.GetInt(DogsAnimatorsParams::head) != 0)
        animator.SetInt(DogsAnimatorsParams::head, DrawOneOf<HeadStateMachine>(animator));
}

void EnableHeadAnimStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    animator.SetInt(DogsAnimatorsParams::head,
                    defaultHeadAnim > 0 ? defaultHeadAnim : DrawOneOf<HeadStateMachine>(animator));
}

void EnableHeadAnimStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    if (restoreOnExit) animator.SetInt(DogsAnimatorsParams::head, 0);
}

void EnableTailAnimStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    animator.SetInt(DogsAnimatorsParams::tail, DrawOneOf<TailStateMachine>(animator));
}

void EnableTailAnimStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    if (restoreOnExit) animator.SetInt(DogsAnimatorsParams::tail, 0);
}

void DogLieRandomStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    if (enable) animator.SetInt(DogsAnimatorsParams::lie, DrawFromTo(minValue, maxValue));
}

void LieStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    if (!dog) dog = DogOf(animator);
    elapsed = 0;
    length = The<Random>().Range(minTime, maxTime);
}

void LieStateMachine::OnStateUpdate(Animator& animator, const StateInfo&) {
    if (!dog || !dog->lieStateRandomWaitEnable) return;
    if (elapsed > length) animator.SetInt(DogsAnimatorsParams::lie, 0);
    else elapsed += The<Clock>().Delta();
}

void RandomPropertyStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    animator.SetInt(property, DrawFromTo(minValue, maxValue));
}

void PreventAnyStateMachine::OnStateEnter(Animator& animator, const StateInfo&) {
    if (!isSubStateMachine) Prevent(animator, true);
}

void PreventAnyStateMachine::OnStateExit(Animator& animator, const StateInfo&) {
    if (!isSubStateMachine) Prevent(animator, false);
}

void PreventAnyStateMachine::OnMachineEnter(Animator& animator) {
    isSubStateMachine = true;
    Prevent(animator, true);
}

void PreventAnyStateMachine::Prevent(Animator& animator, bool value) const {
    bool isWanted = value ? disableAnyStateOnEnter : enableAnyStateOnExit;
    if (isWanted && animator.Declares(DogsAnimatorsParams::preventAnyState))
        animator.SetBool(DogsAnimatorsParams::preventAnyState, value);
}

}    // namespace game
