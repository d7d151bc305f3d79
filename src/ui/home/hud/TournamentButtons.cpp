#include "TournamentButtons.h"

#include "app/events/GameEvents.h"
#include "engine/motion/Animator.h"
#include "ui/home/hud/TournamentClock.h"

namespace game {

// It leaves its column at once, so that its successor takes the very place.
template<class View> static void TakeOffScreen(Ref<View>& view) {
    if (!view) return;
    view->Host().Active(false);
    view->Host().Destroy();
    view = nullptr;
}

// ---- Joining

void OnlineModeJoinButtonController::ShowJoinTournamentButton() {
    if (HasButtonShowed()) return;
    joinButtonView = &Copy(*buttonTemplate, container.Get());
    AddSubscription();
}

void OnlineModeJoinButtonController::AddSubscription() {
    if (!joinButtonView) return;
    presses = joinButtonView->OnButtonPressed.Subscribe([this](SceneObject&) { OnShowJoinToTournamentPopup.Raise(); });
}

void OnlineModeJoinButtonController::RemoveButton() {
    presses.Disconnect();
    TakeOffScreen(joinButtonView);
}

// ---- The countdown's button

void OnlineModeCountdownButtonView::Init() { exclamationIcon->Active(false); }

void OnlineModeCountdownButtonView::Init(TimeSpan time) {
    Init();
    SaveElementTime(time);
    timeEnd = timeLabel->OnEnded.Subscribe([this] { OnCountdownEnded.Raise(); });
    timeLabel->Start();
}

void OnlineModeCountdownButtonView::SaveElementTime(TimeSpan time) { timeLabel->Set(time); }

void OnlineModeCountdownButtonView::CountdownEnded() {
    exclamationIcon->Active(true);
    timeContainer->Active(false);
}

void OnlineModeCountdownButtonView::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

// ---- Its owner

void OnlineModeCountdownController::AddCountdownViewWithoutTimer() {
    RemoveCountdownButtonView();
    countdownButtonView = &Copy(*buttonTemplate, container.Get());
    presses = countdownButtonView->OnButtonPressed.Subscribe([](SceneObject&) { The<ShowLeaderboardEvent>().Fire(); });
    countdownButtonView->Init();
}

void OnlineModeCountdownController::AddCountdownView(TimeSpan time) {
    AddCountdownViewWithoutTimer();
    timeEnd = countdownButtonView->OnCountdownEnded.Subscribe([this] { CountdownButtonEnded(); });
    countdownButtonView->Init(time);
}

void OnlineModeCountdownController::RemoveCountdownButtonView() {
    presses.Disconnect();
    timeEnd.Disconnect();
    TakeOffScreen(countdownButtonView);
}

void OnlineModeCountdownController::CountdownHasEnded() {
    if (countdownButtonView) countdownButtonView->CountdownEnded();
}

void OnlineModeCountdownController::CountdownButtonEnded() {
    timeEnd.Disconnect();
    CountdownHasEnded();
    The<OnlineCountdownTimeEndedEvent>().Fire();
}

void OnlineModeCountdownController::AddOnlineModeCountdown(const AddOnlineModeCountdownEvent& event) {
    AddCountdownView(event.TimeSpan);
}

void OnlineModeCountdownController::ForceUpdateCountdownViewTime(const ForceUpdateOnlineModeCountdownEvent& event) {
    if (countdownButtonView) countdownButtonView->SaveElementTime(event.TimeSpan);
}

}    // namespace game
