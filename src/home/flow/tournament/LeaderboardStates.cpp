#include "TournamentStates.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "home/flow/HomeFSM.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/online/FirebaseConnector.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "services/tournament/CloudFunctionsService.h"
#include "services/tournament/CycleOnlineModeTimerService.h"
#include "services/tournament/LeaderboardService.h"
#include "ui/events/tournament/TournamentPopups.h"
#include "ui/home/hud/HomeUIController.h"
#include "ui/home/hud/TournamentButtons.h"

namespace game {

// ---- The ranking

void ShowLeaderboardState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    countdownEnded = false;
    if (CheckConnection(Session().PlayerIsInTournament && !forceShowConnectToInternetPopup)) return ShowLeaderboard();
    ShowNoConnectionPopup([this] {
        HomeFsm().ChangeState(&HomeFsm().checkStatusOnlineModeLeaderboardCountdownState,
                              Parameters{{CheckStatusOnlineModeLeaderboardCountdownState::Params::ForceShowing, true}});
    });
}

void ShowLeaderboardState::ShowLeaderboard() {
    leaderboardPopup =
        &ShowUntilClosed<OnlineModeLeaderBoardPopup>(PopUpType::OnlineModeLeaderboardPopup, [this] { ExitHandler(); });
    leaderboardPopup->ShowPrize(Service<LeaderboardService>().GetCurrentReward());
    listening += leaderboardPopup->OnShowInstructions.Subscribe([this] { ShowInstructions(); });
    if (Progress().Savegame()->haveToCheckIfPlayerHasWon) return DoEndOfTournamentLogic();

    ShowUsers();
    leaderboardPopup->SaveRemainingTime(Service<CycleOnlineModeTimerService>().GetRemainingTime());
    listening += leaderboardPopup->OnTimerEnded.Subscribe([this] { DoEndOfTournamentLogic(); });
    leaderboardPopup->StartTimer();
}

static std::string IdOfPlayer() {
    auto& user = Service<FirebaseConnector>().FirebaseUser();
    return user ? user->id : "";
}

// The player's row if nobody has more points, or else the end.
static auto FindPlayerInLead(auto& rows) {
    auto player = std::ranges::find(rows, IdOfPlayer(), &UserScoreData::PlayerId);
    return player != rows.end() && player->Score == rows.front().Score ? player : rows.end();
}

std::vector<UserScoreData> ShowLeaderboardState::Ranking() {
    auto rows = Service<LeaderboardService>().RetrieveSortedCurrentUsers();
    if (auto player = FindPlayerInLead(rows); player != rows.end())
        std::rotate(rows.begin(), player, std::next(player));
    return rows;
}

void ShowLeaderboardState::ShowUsers() const { leaderboardPopup->ShowUsers(Ranking(), IdOfPlayer()); }

void ShowLeaderboardState::ShowInstructions() {
    auto& popup = PopUpManager::Instance()->Show<HowToPlayOnlineModePopup>(PopUpType::HowToPlayOnlineMode, false);
    popup.Initialize();
    howToPlayOnlineMode = &popup;
    instructionsEnd = popup.OnPopupInitClose.Subscribe([this] {
        instructionsEnd.Disconnect();
        howToPlayOnlineMode = nullptr;
        leaderboardPopup->InstructionsClosed();
    });
}

// ---- The end

void ShowLeaderboardState::DoEndOfTournamentLogic() {
    countdownEnded = true;
    if (howToPlayOnlineMode) howToPlayOnlineMode->Close();
    leaderboardPopup->SetExitStatus(false);
    leaderboardPopup->HideTimer();
    leaderboardPopup->StatusFetchingFinalResultsMessages(true);
    leaderboardPopup->ClearPreviousUsers();
    if (std::exchange(Session().HasToUseScoreInClient, false)) return ScoreHasBeenRetrieved();
    Service<LeaderboardService>().RetrieveCurrentScoreOfPlayer(
        [failed = DuringVisit([this] { ErrorRetrievingScore(); })](FirebaseReadingErrors) { failed(); },
        DuringVisit([this] { ScoreHasBeenRetrieved(); }));
}

void ShowLeaderboardState::ScoreHasBeenRetrieved() {
    leaderboardPopup->StatusFetchingFinalResultsMessages(false);
    ShowUsers();
    bool playerHasWon = SaveResult();
    Service<CloudFunctionsService>().PlayerHasCheckedPrize();

    Service<CycleOnlineModeTimerService>().ResetPlayerEndedTournament();
    Session().PlayerIsInTournament = Session().PlayerHasTournamentData = false;
    Session().HaveJustEndedTournament = Session().HasToShowJoinTournamentButton = true;
    // Its clock may be a tick behind, and would then ask for the result once more.
    HomeFsm().homeUIController->onlineModeCountdownController->RemoveCountdownButtonView();

    if (!playerHasWon) return leaderboardPopup->SetExitStatus(true);
    PostSound("UiHappinessLevel");
    leaderboardPopup->ShowClaimButton();
    listening += leaderboardPopup->OnClaimButtonPressed.Subscribe([this] {
        HomeFsm().HideHomeUI(false, false);
        CloseFor([this] { ShowRewardClaimedPopup(); });
    });
}

// The prize is saved together with the end, so a game that is killed neither loses nor repeats it.
bool ShowLeaderboardState::SaveResult() const {
    SavedTogether result(Progress());
    bool wasDecided = std::exchange(Progress().TournamentData().haveCompletedTournament, true);
    bool playerHasWon = PlayerHasWon() && !wasDecided;
    if (playerHasWon)
        Service<ProductReceivedManagerService>().AddProductReceivedList(
            Service<LeaderboardService>().GetCurrentReward(),
            {.itemCollectedSource = ItemCollectedSource::ONLINEMODE, .useTrailsToIncrementCoinsQuantity = true});
    Progress().LeaderboardData().clear();
    Progress().Savegame()->haveToCheckIfPlayerHasWon = false;
    Progress().Save();
    return playerHasWon;
}

bool ShowLeaderboardState::PlayerHasWon() {
    auto& rows = Service<LeaderboardService>().SortedCachedUsers;
    return FindPlayerInLead(rows) != rows.end();
}

// The next opening tries again.
void ShowLeaderboardState::ErrorRetrievingScore() {
    Progress().Savegame()->haveToCheckIfPlayerHasWon = true;
    Progress().Save();
    CloseFor([this] { ShowErrorPopup([this] { ExitHandler(); }); });
}

void ShowLeaderboardState::CloseFor(std::function<void()> whatFollows) {
    listening = {};
    leaderboardPopup->Close(DuringVisit(std::move(whatFollows)));
}

void ShowLeaderboardState::ShowRewardClaimedPopup() {
    Session().AddPrizesToRewardsList(Service<LeaderboardService>().GetCurrentReward());
    ShowClaimedRewards([this] { ExitHandler(); });
}

// ---- Afterwards

void ShowLeaderboardState::ExitHandler() { HomeFsm().GoToCheckNewStateAfterLeaderboardState(countdownEnded); }

void HomeFSM::GoToCheckNewStateAfterLeaderboardState(bool countdownEnded) {
    ChangeState(&checkNewStateAfterLeaderboardState,
                Parameters{{CheckNewStateAfterLeaderboardState::Params::CountdownEnded, countdownEnded}});
}

// A result that is still due needs its button as much as a running hour does.
void CheckNewStateAfterLeaderboardState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    countdownEnded = parameters.Get<bool>(Params::CountdownEnded);
    HomeFsm().HasToShowOnlineModeLeaderboardTimer = !Session().HaveJustEndedTournament;
    if (!HaveToShowCountdownButton()) return ChangeToBrowsingState();
    HomeFsm().ChangeState(
        &HomeFsm().checkStatusOnlineModeLeaderboardCountdownState,
        Parameters{{CheckStatusOnlineModeLeaderboardCountdownState::Params::CameFromLeaderboard, true}});
}

bool CheckNewStateAfterLeaderboardState::HaveToShowCountdownButton() const {
    return !countdownEnded && !Session().HaveJustEndedTournament;
}

}    // namespace game
