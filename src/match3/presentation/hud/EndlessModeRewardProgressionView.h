#pragma once

#include "data/Engine.h"
#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Image;
class Label;
}    // namespace engine

namespace game {

class EndlessModeManagerService;

// The bar that shows how many of the wins for the endless mode's next reward the player has.
class EndlessModeRewardProgressionView : public Component {
public:
    void Init(const EndlessModeManagerService& service);    // when no reward is left, its object goes
    void InitializeProgressBar(int levelsCompleted);
    void UpdateProgressBar(int levelsCompleted);    // grows by one level to this, then raises one of the events
    void ShowProgressBar();
    void SetTextOfProgressBar(int levelsCompleted, int levelsToComplete);
    bool AllLevelsForRewardCompleted(int levelsCompleted) const { return levelsCompleted >= levelsForReward; }
    void CheckIfCompletedBar();

    Event<> OnProgressBarFull, OnProgressBarEndsMovement;

    Ref<Label> progressText;
    Ref<Image> progressFillBar;
    Ref<Animator> progressBarAnimator;    // may be none
    float waitForIncrement = 1.5f, incrementBarTime = 2;
    Ease easeType = Ease::Linear;

private:
    float FillOf(int levelsCompleted) const;
    Routine Increment();

    int levelsForReward = 1;    // in the endless mode's phase at Init; the next phase may have begun since
    int levelsCompletedWithoutIncrement = 0;
};

}    // namespace game
