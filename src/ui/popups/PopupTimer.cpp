#include "PopupTimer.h"

#include "app/popups/BasePopup.h"
#include "app/util/WaglyDogUtils.h"
#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

void PopupTimer::Init(std::string endDate) {
    Start([endDate] { return TimeRepeatManager().RemainingTime(endDate); }, false);
}

void PopupTimer::Init(ElementTime window) {
    Start([window] { return TimeRepeatManager().RemainingTime(window); }, true);
}

void PopupTimer::Init(ElementTimeRepeatUIData window, std::string entityId) {
    Start([window, entityId] { return TimeRepeatManager().RemainingTime(window, entityId); }, true);
}

void PopupTimer::Start(std::function<TimeSpan()> clock, bool withZeroHours) {
    timeLeft = std::move(clock);
    showsZeroHours = withZeroHours;
    elapsedTime = 1;
    UpdateTime();
}

TimeSpan PopupTimer::UpdateTime() const {
    auto left = std::max(timeLeft(), TimeSpan());
    timer->text =
        showsZeroHours ? WaglyDogUtils::ConvertToTime(left.TotalSeconds()) : WaglyDogUtils::RemainingTimeText(left);
    return left;
}

void PopupTimer::OnFrame() {
    elapsedTime += The<Clock>().Delta();
    if (!timeLeft || elapsedTime + Clock::tolerance < 1) return;
    elapsedTime = 0;
    if (UpdateTime() == TimeSpan()) OnTimeEnded.Raise();
}

void PopupTimer::HideAtEnd(SceneObject& button) {
    ending = OnTimeEnded.Subscribe([&button] { button.Active(false); });
}

void PopupTimer::CancelAtEnd(BasePopup& popup) {
    ending = OnTimeEnded.Subscribe([&popup] {
        if (!popup.Host().Need<UIManager>().IsClosing()) popup.BasePopup::Cancel();
    });
}

}    // namespace game
