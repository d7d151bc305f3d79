#include "LevelQuestEventView.h"

#include "app/events/GameEvents.h"
#include "data/LevelQuest.h"
#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

bool JourneyCountdown::RunsOn(const LevelQuestEventViewData& journey, Label& timer) {
    double now = The<Clock>().Now();
    if (now < nextTick) return true;
    nextTick = now + 1;
    auto left = TimeRepeatManager().RemainingTime(journey.ElementTimeRepeatUIData, journey.eventTimeName);
    if (left <= TimeSpan()) return false;

    auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    timer.text = (left.Days() > 0 ? Format("{0}d ", left.Days()) : "") +
                 Format("{0}:{1}:{2}", left.Hours(), twoDigits(left.Minutes()), twoDigits(left.Seconds()));
    return true;
}

// ---- The button

void LevelQuestEventView::UpdateCountdown() {
    if (viewData && !countdown.RunsOn(*viewData, *timeLabel)) Host().Active(false);
}

void LevelQuestEventView::ShowExclamation(int quantity) {
    btnAlert->Active(quantity > 0);
    if (quantity > 0) alertQuantity->text = ToText(quantity);
}

void LevelQuestEventView::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

// ---- Its owner

void UILevelQuestEventController::ClearList() {
    presses.Disconnect();
    if (levelQuestEventButton) levelQuestEventButton->Host().DestroyNow();
}

void UILevelQuestEventController::AddSinglePlayerEventData(const AddLevelQuestEvent& event) {
    SceneObject* pattern = event.levelQuestEventViewData->iconPrefabToShow;
    auto& button = Copy(*pattern, container.Get()).Need<LevelQuestEventView>();
    levelQuestEventButton = &button;
    button.Host().SiblingIndex(0);
    button.Init(event.levelQuestEventViewData);
    AddSubscription();
    button.UpdateCountdown();
    button.ShowExclamation(event.prizesQuantity);
}

void UILevelQuestEventController::AddSubscription() {
    if (levelQuestEventButton)
        presses =
            levelQuestEventButton->OnButtonPressed.Subscribe(this, &UILevelQuestEventController::ShowEventButtonInfo);
}

}    // namespace game
