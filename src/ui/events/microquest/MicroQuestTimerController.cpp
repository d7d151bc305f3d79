#include "MicroQuestTimerController.h"

#include "app/util/WaglyDogUtils.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

void MicroQuestTimerController::StartTimer() {
    countdown.Stop();
    if (Host().IsActiveInScene()) countdown = StartRoutine(CountDown());
    else Host().Active(true);
}

void MicroQuestTimerController::OnEnable() {
    if (microQuestEventViewData) StartTimer();
}

Routine MicroQuestTimerController::CountDown() {
    auto timeLeft = [this] {
        auto& quest = *microQuestEventViewData;
        return TimeRepeatManager().RemainingTime(quest.ElementTimeRepeatUIData, quest.eventName);
    };
    for (auto left = timeLeft(); left > TimeSpan(); left = timeLeft()) {
        timerText->text = WaglyDogUtils::ConvertToTime(left.TotalSeconds());
        co_await Seconds{1};
    }
    OnTimeEnded.Raise();
    Host().Active(false);
}

}    // namespace game
