#pragma once

#include "app/util/TimeInterval.h"
#include "data/Engine.h"
#include "engine/motion/Animator.h"

namespace engine {
class Material;
class MeshRenderer;
}    // namespace engine

namespace game {

// On the root of a dog that a popup shows. Copy it into a canvas, scale it (one unit is about the dog's height), turn
// it by `dogPopupRotation`, say what it is to be, and enable it. It is invisible until it is given an alpha.
class DogMapController : public Component {
public:
    static constexpr const char *startParty = "StartUnlockedParty", *finishParty = "FinishUnlockedParty";
    static constexpr const char *dogSelected = "DogSelected", *headLayer = "MaskHead";

    struct DogMeshRenderer {
        Ref<MeshRenderer> meshRenderer;
    };

    // These settings take effect when the dog is next enabled.
    void Initialize(TimeInterval timeBreakAnim, TimeIntervalWithDuration onGlassAnimTiming, bool dogAboutToBeAdopted);
    void Initialize(TimeInterval timeBreakAnim, TimeIntervalWithDuration onGlassAnimTiming);
    void SetLockedDog() { lockedDog = true; }

    void Adopt();
    void LevelCompleted(bool value);
    void StartUnlockedParty() { Trigger(startParty); }
    void FinishUnlockedParty() { Trigger(finishParty); }

    void SetAlpha(float alpha);
    void UpdateAlpha(float globalAlpha) {
        SetAlpha(useCustomAlpha ? static_cast<float>(customAlphaValue) : globalAlpha);
    }
    bool UseCustomAlpha() const { return useCustomAlpha; }
    int CustomAlphaValue() const { return customAlphaValue; }
    bool SetTransformValuesToDefault() const { return setTransformValuesToDefault; }

    void OnCreate() override;
    void OnEnable() override;

    std::vector<DogMeshRenderer> dogMeshRenderersList;
    bool useCustomAlpha = false;
    int customAlphaValue = 0;
    bool setTransformValuesToDefault = true;    // whoever shows it is to place and turn it

private:
    void PlayAnimationForDogOnLevelCompletedPanel();
    void PlayAnimationForSingleDogAboutToBeAdopted();
    void PlayAnimationForDogsOnAdoptionPanel();
    Routine BreakAnimation(const char* trigger);
    Routine GlassBreakAnimation();
    void TriggerOnly(const char* trigger);    // sets this trigger, and clears those of the other idle animations
    void Trigger(const char* trigger);
    void SetOnMaterials(std::string_view property, float value);
    Animator* OwnAnimator() const;

    bool lockedDog = false, dogAboutToBeAdopted = false, levelComplete = false;
    TimeInterval onBreakIdleTiming;
    TimeIntervalWithDuration onGlassAnimationTiming;
    RoutineHandle sitBreak, glassBreak, smellBreak;
};

// Marks an animator state in which the dog keeps its head still for a while.
class DogHeadWaitStateMachine : public StateBehaviour {
public:
    float minTime = 1, maxTime = 2;
};

}    // namespace game
