#include "PopupTimer.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

void PopupTimer::Init(std::string date) {
    endDate = std::move(date);
    elapsedTime = 1;
    timer->text = TimeRepeatManager().StringBuilderRemainingTime(endDate);
}

void PopupTimer::OnFrame() {
    elapsedTime += The<Clock>().Delta();
    if (elapsedTime < 1) return;
    elapsedTime = 0;
    TimeRepeatManager time;
    auto left = time.RemainingTime(endDate);
    timer->text = time.StringBuilderRemainingTime(left);
    if (left <= TimeSpan()) OnTimeEnded.Raise();
}

}    // namespace game
