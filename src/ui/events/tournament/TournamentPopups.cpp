#include "TournamentPopups.h"

#include "app/widgets/LocalizedLabel.h"
#include "engine/ui/Button.h"
#include "ui/events/tournament/LeaderboardRows.h"
#include "ui/home/hud/TournamentClock.h"
#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void OnlineModeJoinTournamentPopup::ShowPrize(const std::vector<ProductReceived>& prize) {
    prizeViews->Initialize(prize, false, false);
}

void DududodizuVivoStartedPopup::Initialize() {
    BasePopup::Initialize();
    hourText->text = "1 h";
}

// ---- The leaderboard

void OnlineModeLeaderBoardPopup::Initialize() {
    BasePopup::Initialize();
    instructionsShowed = false;
    SetExitStatus(true);
    countdownButton->Active(true);
    belowText->Term("TournamentHintKeyId");
    StatusFetchingFinalResultsMessages(false);
    for (auto* ofTheEnd : {endedSign.Get(), celebration.Get(), &claimButton->Host()}) ofTheEnd->Active(false);
    timeEnd = timer->OnEnded.Subscribe([this] {
        if (!uIManager->IsClosing()) OnTimerEnded.Raise();
    });
}

void OnlineModeLeaderBoardPopup::ShowPrize(const std::vector<ProductReceived>& prize) {
    prizeViews->Initialize(prize, false, false);
}

void OnlineModeLeaderBoardPopup::ShowUsers(const std::vector<UserScoreData>& users, const std::string& currentUser) {
    LeaderboardUtils(*rowTemplate, *list, true).ShowUsers(users, currentUser);
}

void OnlineModeLeaderBoardPopup::ClearPreviousUsers() {
    LeaderboardUtils(*rowTemplate, *list, true).ClearPreviousUsers();
}

void OnlineModeLeaderBoardPopup::OnBackKey() {
    if (canExit && !instructionsShowed) Cancel();
}

// ---- While the tournament runs

void OnlineModeLeaderBoardPopup::StartTimer() {
    countdownButton->Active(true);
    timer->Start();
}

void OnlineModeLeaderBoardPopup::ShowInstructions() {
    if (!std::exchange(instructionsShowed, true)) OnShowInstructions.Raise();
}

// ---- At the end of the tournament

void OnlineModeLeaderBoardPopup::HideTimer() {
    countdownButton->Active(false);
    endedSign->Active(true);
    belowText->Term("TournamentNextTimeKeyId");
}

void OnlineModeLeaderBoardPopup::SetExitStatus(bool status) {
    canExit = exitButton->interactable = infoButton->interactable = overlayButton->interactable = status;
}

void OnlineModeLeaderBoardPopup::StatusFetchingFinalResultsMessages(bool status) {
    fetchingText->Active(status);
    belowText->Host().Active(!status);
}

void OnlineModeLeaderBoardPopup::ShowClaimButton() {
    belowText->Host().Active(false);
    celebration->Active(true);
    claimButton->Host().Active(true);
    claimButton->AddListener(*this, &OnlineModeLeaderBoardPopup::ClaimButtonPressed);
}

void OnlineModeLeaderBoardPopup::ClaimButtonPressed() {
    claimButton->RemoveListener(*this, &OnlineModeLeaderBoardPopup::ClaimButtonPressed);
    OnClaimButtonPressed.Raise();
}

}    // namespace game
