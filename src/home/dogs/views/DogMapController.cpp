#include "DogMapController.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"

namespace game {

static constexpr double secondsAfterBreak = 10;

void DogMapController::Initialize(TimeInterval timeBreakAnim, TimeIntervalWithDuration onGlassAnimTiming,
                                  bool isAboutToBeAdopted) {
    Initialize(timeBreakAnim, onGlassAnimTiming);
    dogAboutToBeAdopted = isAboutToBeAdopted;
}

void DogMapController::Initialize(TimeInterval timeBreakAnim, TimeIntervalWithDuration onGlassAnimTiming) {
    onBreakIdleTiming = timeBreakAnim;
    onGlassAnimationTiming = onGlassAnimTiming;
}

void DogMapController::OnCreate() {
    for (auto* renderer : Host().FindAllBelow<MeshRenderer>())
        if (renderer->material.Has("_Intensity")) renderer->material.Float("_Intensity", 0);
    UpdateAlpha(0);
}

void DogMapController::OnEnable() {
    if (levelComplete) PlayAnimationForDogOnLevelCompletedPanel();
    else if (dogAboutToBeAdopted) PlayAnimationForSingleDogAboutToBeAdopted();
    else PlayAnimationForDogsOnAdoptionPanel();
}

void DogMapController::Adopt() {
    if (auto* animator = OwnAnimator()) animator->SetBool(DogsAnimatorsParams::adoptDog, true);
}

void DogMapController::LevelCompleted(bool value) {
    levelComplete = value;
    if (IsWorking()) PlayAnimationForDogOnLevelCompletedPanel();
}

void DogMapController::SetAlpha(float alpha) { SetOnMaterials("_alpha", alpha); }

void DogMapController::PlayAnimationForDogOnLevelCompletedPanel() {
    sitBreak.Stop();
    if (auto* animator = OwnAnimator()) {
        if (int layer = animator->LayerIndex(headLayer); layer >= 0) animator->LayerWeight(layer, 1);
        animator->SetBool(dogSelected, true);
    }
    SetAlpha(1);
}

void DogMapController::PlayAnimationForSingleDogAboutToBeAdopted() {
    sitBreak.Stop();
    glassBreak.Stop();
    Trigger(DogsAnimatorsParams::onGlassAnimationTriggerForAdoption);
}

void DogMapController::PlayAnimationForDogsOnAdoptionPanel() {
    using namespace DogsAnimatorsParams;
    for (auto* routine : {&sitBreak, &glassBreak, &smellBreak}) routine->Stop();
    if (!lockedDog) {
        sitBreak = StartRoutine(BreakAnimation(onSitAnimationTriggerForAdoption));
        glassBreak = StartRoutine(GlassBreakAnimation());
        smellBreak = StartRoutine(BreakAnimation(onSmellAnimationTriggerForAdoption));
    }
    SetOnMaterials("_Locked", lockedDog);
    auto* animator = OwnAnimator();
    if (!animator) return;
    animator->SetBool(lockedDogInAdoptionPanel, lockedDog);
    for (auto* offset : {idleOffsetInAdoptionPanel, sitOffsetInAdoptionPanel, blinkOffsetInAdoptionPanel})
        animator->SetFloat(offset, The<Random>().Value());
}

Routine DogMapController::BreakAnimation(const char* trigger) {
    co_await NextFrame{};
    while (true) {
        co_await Seconds{onBreakIdleTiming.random()};
        TriggerOnly(trigger);
        co_await Seconds{secondsAfterBreak};
    }
}

// The same trigger begins and ends the animation.
Routine DogMapController::GlassBreakAnimation() {
    co_await NextFrame{};
    while (true) {
        co_await Seconds{onGlassAnimationTiming.randomEntry()};
        Trigger(DogsAnimatorsParams::onGlassAnimationTriggerForAdoption);
        co_await Seconds{onGlassAnimationTiming.randomLoopDuration()};
        TriggerOnly(DogsAnimatorsParams::onGlassAnimationTriggerForAdoption);
        co_await Seconds{secondsAfterBreak};
    }
}

void DogMapController::TriggerOnly(const char* trigger) {
    using namespace DogsAnimatorsParams;
    auto* animator = OwnAnimator();
    if (!animator) return;
    for (auto* other :
         {onSitAnimationTriggerForAdoption, onGlassAnimationTriggerForAdoption, onSmellAnimationTriggerForAdoption})
        animator->ResetTrigger(other);
    animator->SetTrigger(trigger);
}

void DogMapController::Trigger(const char* trigger) {
    if (auto* animator = OwnAnimator()) animator->SetTrigger(trigger);
}

void DogMapController::SetOnMaterials(std::string_view property, float value) {
    for (auto& [renderer] : dogMeshRenderersList)
        if (renderer) renderer->material.Float(property, value);
}

Animator* DogMapController::OwnAnimator() const { return Host().FindBelow<Animator>(Include::All); }

}    // namespace game
