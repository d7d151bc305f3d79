#include "WaglyPassLiveOpButton.h"

#include "app/events/GameEvents.h"
#include "data/SeasonPass.h"
#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

bool SeasonCountdown::RunsOn(const WaglyPassLiveOpViewData& season, Label& timer) {
    elapsedTime += The<Clock>().Delta();
    if (elapsedTime < 1) return true;
    elapsedTime = 0;
    TimeRepeatManager time;
    auto left = time.RemainingTime(season.endDate);
    if (left.ticks <= 0) return false;
    timer.text = time.StringBuilderRemainingTime(left);
    return true;
}

// ---- The button

void WaglyPassLiveOpButton::Init(WaglyPassView pass) {
    viewData = std::move(pass);
    countdown = {};
}

void WaglyPassLiveOpButton::ShowExclamation(int quantity) {
    btnAlert->Active(quantity > 0);
    if (quantity > 0) alertQuantity->text = ToText(quantity);
}

void WaglyPassLiveOpButton::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

void WaglyPassLiveOpButton::OnFrame() {
    if (viewData && !countdown.RunsOn(*viewData, *timer)) Host().Active(false);
}

// ---- Its owner

void WaglyPassLiveOpUIController::AddWaglyPassLiveOpData(const AddWaglyPassLiveOpEvent& event) {
    AddWaglyPassLiveOpData(event.waglyPassLiveOpViewData);
    waglyPassLiveOpButton->ShowExclamation(event.prizesQuantity);
}

void WaglyPassLiveOpUIController::AddWaglyPassLiveOpData(WaglyPassView pass) {
    ClearList();
    if (SceneObject* pattern = pass->iconPrefabToShow; !waglyPassLiveOpButton)
        waglyPassLiveOpButton = &Copy(*pattern, container.Get()).Need<game::WaglyPassLiveOpButton>();
    auto& button = *waglyPassLiveOpButton;
    button.Host().Active(true);
    button.Host().SiblingIndex(1);
    buttonShowed = true;
    button.Init(std::move(pass));
    presses = button.OnButtonPressed.Subscribe(this, &WaglyPassLiveOpUIController::ShowEventButtonInfo);
}

void WaglyPassLiveOpUIController::ClearList() {
    presses.Disconnect();
    if (waglyPassLiveOpButton) waglyPassLiveOpButton->Host().Active(false);
    buttonShowed = false;
}

}    // namespace game
