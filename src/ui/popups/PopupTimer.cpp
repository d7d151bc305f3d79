#include "PopupTimer.h"

#include "app/popups/BasePopup.h"
#include "app/util/WaglyDogUtils.h"
#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

void PopupTimer::Init(const std::string& endDate) { Start(TimeRepeatManager().RemainingTime(endDate), false); }

void PopupTimer::Init(const ElementTime& window) { Start(TimeRepeatManager().RemainingTime(window), true); }

void PopupTimer::Init(const ElementTimeRepeatUIData& window, const std::string& entityId) {
    Start(TimeRepeatManager().RemainingTime(window, entityId), true);
}

// Remembers the end of this window, as the next one may open at the same moment.
void PopupTimer::Start(TimeSpan timeLeft, bool withZeroHours) {
    end = The<Clock>().LocalNow() + timeLeft;
    showsZeroHours = withZeroHours;
    UpdateTime();
}

TimeSpan PopupTimer::UpdateTime() const {
    auto left = std::max(*end - The<Clock>().LocalNow(), TimeSpan());
    timer->text =
        showsZeroHours ? WaglyDogUtils::ConvertToTime(left.TotalSeconds()) : WaglyDogUtils::RemainingTimeText(left);
    return left;
}

void PopupTimer::OnFrame() {
    if (end && UpdateTime() == TimeSpan()) OnTimeEnded.Raise();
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
