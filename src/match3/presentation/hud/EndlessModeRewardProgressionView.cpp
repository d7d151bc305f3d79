#include "EndlessModeRewardProgressionView.h"

#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "services/levels/EndlessModeManagerService.h"

namespace game {

void EndlessModeRewardProgressionView::Init(const EndlessModeManagerService& service) {
    if (!service.ExistsAvailableRewards()) return Host().Destroy();
    levelsForReward = std::max(service.GetCurrentPhase()->levelsToComplete, 1);
}

float EndlessModeRewardProgressionView::FillOf(int levelsCompleted) const {
    return static_cast<float>(levelsCompleted) / static_cast<float>(levelsForReward);
}

void EndlessModeRewardProgressionView::InitializeProgressBar(int levelsCompleted) {
    progressFillBar->fillAmount = FillOf(levelsCompleted);
    SetTextOfProgressBar(levelsCompleted, levelsForReward);
}

void EndlessModeRewardProgressionView::SetTextOfProgressBar(int levelsCompleted, int levelsToComplete) {
    progressText->text = Format("{0}/{1} {2} ", levelsCompleted, levelsToComplete, Translate("LevelsKeyId"));
}

void EndlessModeRewardProgressionView::ShowProgressBar() {
    if (progressBarAnimator) progressBarAnimator->Host().Active(true);
}

void EndlessModeRewardProgressionView::UpdateProgressBar(int levelsCompleted) {
    levelsCompletedWithoutIncrement = levelsCompleted;
    progressFillBar->fillAmount = FillOf(levelsCompleted - 1);
    StartRoutine(Increment());
}

Routine EndlessModeRewardProgressionView::Increment() {
    co_await Seconds{waitForIncrement};
    if (progressBarAnimator) progressBarAnimator->SetTrigger("LevelUp");
    Change(progressFillBar->fillAmount, FillOf(levelsCompletedWithoutIncrement), incrementBarTime,
           [this](float fill) { progressFillBar->fillAmount = fill; })
        .Ease(easeType)
        .Target(*this)
        .OnComplete([this] { CheckIfCompletedBar(); });
}

void EndlessModeRewardProgressionView::CheckIfCompletedBar() {
    SetTextOfProgressBar(levelsCompletedWithoutIncrement, levelsForReward);
    bool isFull = AllLevelsForRewardCompleted(levelsCompletedWithoutIncrement);
    (isFull ? OnProgressBarFull : OnProgressBarEndsMovement).Raise();
}

}    // namespace game
