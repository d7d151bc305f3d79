#include "TournamentButtons.h"

#include "app/events/GameEvents.h"
#include "engine/motion/Animator.h"
#include "services/tournament/TournamentParticipation.h"
#include "ui/home/hud/TournamentClock.h"

namespace game {

// The button leaves its column at once, so that its successor takes the very place.
template<class View> static void TakeOffScreen(Ref<View>& view) {
    if (!view) return;
    view->Host().Active(false);
    view->Host().Destroy();
    view = nullptr;
}

// ---- Joining

void OnlineModeJoinButtonController::KeepUp() {
    if (The<TournamentParticipation>().PlayerCanJoin()) ShowJoinTournamentButton();
    else RemoveButton();
}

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

void OnlineModeCountdownButtonView::StartCountdown() {
    timeEnd = timeLabel->OnEnded.Subscribe([this] { OnCountdownEnded.Raise(); });
    timeLabel->Start();
}

void OnlineModeCountdownButtonView::CountdownEnded() {
    exclamationIcon->Active(true);
    timeContainer->Active(false);
}

void OnlineModeCountdownButtonView::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

// ---- The countdown button's controller

void OnlineModeCountdownController::KeepUp() {
    auto& tournament = The<TournamentParticipation>();
    if (!tournament.PlayerHasTournamentData()) return RemoveCountdownButtonView();
    if (!countdownButtonView) AddCountdownView();
    if (tournament.IsResultDue()) CountdownHasEnded();
}

void OnlineModeCountdownController::AddCountdownViewWithoutTimer() {
    RemoveCountdownButtonView();
    countdownButtonView = &Copy(*buttonTemplate, container.Get());
    presses = countdownButtonView->OnButtonPressed.Subscribe([](SceneObject&) { The<ShowLeaderboardEvent>().Fire(); });
    countdownButtonView->Init();
}

void OnlineModeCountdownController::AddCountdownView() {
    AddCountdownViewWithoutTimer();
    timeEnd = countdownButtonView->OnCountdownEnded.Subscribe([this] { CountdownButtonEnded(); });
    countdownButtonView->StartCountdown();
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

}    // namespace game
