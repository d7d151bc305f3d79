#include "TournamentStates.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/base/Translations.h"
#include "engine/motion/Tween.h"
#include "home/flow/HomeFSM.h"
#include "platform/Device.h"
#include "services/online/FirebaseConnector.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "services/tournament/CloudFunctionsService.h"
#include "services/tournament/CycleOnlineModeTimerService.h"
#include "services/tournament/LeaderboardService.h"
#include "services/tournament/OnlineModeUtils.h"
#include "ui/home/hud/HomeUIController.h"
#include "ui/home/hud/TournamentButtons.h"
#include "ui/popups/AccountPopups.h"
#include "ui/popups/messages/ErrorPopup.h"

namespace game {

// ---- What they share

void BaseTournamentState::ShowErrorPopup(std::function<void()> afterwards) {
    ShowUntilClosed<ErrorPopup>(PopUpType::ErrorPopup, std::move(afterwards))
        .SetTextErrorMsg(Translate("ConnectionErrorTitleKeyId"));
}

void BaseTournamentState::ShowNoConnectionPopup(std::function<void()> afterwards) {
    ShowUntilClosed<CloudConnectionErrorPopup>(PopUpType::CloudConnectionError, std::move(afterwards))
        .SetCloudIcon(CloudIcons::Google);
}

bool BaseTournamentState::CheckConnection(bool isAdmitted) {
    auto& problem = Session().LastOnlineConnectionProblem;
    if (!isAdmitted || !Service<FirebaseConnector>().FirebaseUser() ||
        !The<platform::Device>().system.IsInternetReachable())
        problem = The<Clock>().LocalNow();
    return !problem;
}

void BaseTournamentState::ShowLoadingScreen(bool status) {
    auto& channel = The<SetCanvasLoadingBackgroundStatusEvent>();
    channel.status = status;
    channel.Fire();
}

void BaseTournamentState::ForceUpdateCountdowns() {
    if (!std::exchange(Session().HasToUpdateOnlineCountdown, false)) return;
    auto& channel = The<ForceUpdateOnlineModeCountdownEvent>();
    channel.TimeSpan = Service<CycleOnlineModeTimerService>().GetRemainingTime();
    channel.Fire();
}

// ---- Asking the backend

// A restart brings the progress of another device, or of another player.
void LoadTournamentDataState::Init() {
    if (Session().previousSceneType == SceneType::SplashScene) ForgetTournament();
}

void LoadTournamentDataState::ForgetTournament() {
    auto& session = Session();
    session.PlayerIsInTournament = session.PlayerHasTournamentData = session.HaveJustEndedTournament = false;
    session.HasToShowJoinTournamentButton = session.HasToUseScoreInClient = false;
    Service<CycleOnlineModeTimerService>().ResetPlayerEndedTournament();
    The<RemoveTournamentButtonEvent>().Fire();
}

void LoadTournamentDataState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    bool cameFromSettings = parameters.Get<bool>(Params::CameFromSettings);
    cameFromInstructionsState = parameters.Get<bool>(Params::CameFromShowInstructionsState);
    HomeFsm().ResetOnlineFlags();
    if (cameFromInstructionsState) {
        AskForCycle();
        AskForBucket();
        // Some answers about the cycle call nobody back.
        DelayedCall(CloudFunctionsService::timeoutSeconds + 1, DuringVisit([this] { GiveUp(); })).Unscaled();
        return;
    }
    if (!OnlineModeUtils::ModeCanBePlayed() || !Service<FirebaseConnector>().ServiceInitialized()) return Next();
    if (cameFromSettings || !Session().PlayerHasTournamentData) AskForCycle();
    if (cameFromSettings) ChangeState(&HomeFsm().checkButtonsState);
    else Next();
}

// The services keep their callbacks for longer than the yard lasts.
template<class... Ignored>
std::function<void(Ignored...)> LoadTournamentDataState::WhileInYard(void (LoadTournamentDataState::*answer)()) {
    return [self = Ref(this), answer](Ignored...) {
        if (self) (self.Get()->*answer)();
    };
}

void LoadTournamentDataState::AskForCycle() {
    Service<CycleOnlineModeTimerService>().RetrieveRemainingTimeFromServer(
        WhileInYard(&LoadTournamentDataState::RemainingTimeHasBeenSaved),
        WhileInYard<FirebaseReadingErrors>(&LoadTournamentDataState::ErrorReceivingRemainingTime),
        WhileInYard(&LoadTournamentDataState::PlayerIsNotInTournamentFromRemainingTime));
}

void LoadTournamentDataState::AskForBucket() {
    Service<LeaderboardService>().GetUsersFromFirebaseInSameBucket(
        WhileInYard(&LoadTournamentDataState::BucketDataRetrieved),
        WhileInYard<FirebaseReadingErrors>(&LoadTournamentDataState::ErrorWhileRetrievingUsers));
}

// ---- Its answers

void LoadTournamentDataState::RemainingTimeHasBeenSaved() {
    if (cameFromInstructionsState) return HomeFsm().TimeOfCycleRetrieved(true);
    if (Progress().LeaderboardData().size() == UsersInBucket - 1) HomeFsm().CheckLoadedUsers(false);
    else {
        // Joining was cut short. If even its answer was lost, the record is still that of the tournament before.
        auto& record = Progress().TournamentData();
        bool isRunning = !Service<CycleOnlineModeTimerService>().HasPlayerEndedTournament();
        if (record.haveCompletedTournament ? isRunning : record.tournamentId.empty()) {
            record = {};
            Progress().Save();
        }
        AskForBucket();
    }
    HomeFsm().TimeOfCycleRetrieved(false);
}

void LoadTournamentDataState::PlayerIsNotInTournamentFromRemainingTime() {
    Session().PlayerIsInTournament = false;
    Session().HasToShowJoinTournamentButton = true;
    GiveUp();
    auto& machine = HomeFsm();
    if (machine.GetCurrentState() == &machine.browsingState)
        machine.checkStatusOnlineModeLeaderboardCountdownState.ShowJoinButtonIfDue();
}

void LoadTournamentDataState::BucketDataRetrieved() { HomeFsm().CheckLoadedUsers(cameFromInstructionsState); }

// A tournament that the backend has forgotten, and whose rivals never reached the game, can't be decided.
void LoadTournamentDataState::ErrorWhileRetrievingUsers() {
    if (!std::exchange(Session().HasToUseScoreInClient, false)) return GiveUp();
    Progress().TournamentData() = {};
    Progress().Save();
    PlayerIsNotInTournamentFromRemainingTime();
}

// The next arrival asks again.
void LoadTournamentDataState::GiveUp() {
    HomeFsm().ResetOnlineFlags();
    if (!cameFromInstructionsState) return;
    RemoveBlackScreen();
    ShowErrorPopup([this] { Next(); });
}

void LoadTournamentDataState::RemoveBlackScreen() {
    cameFromInstructionsState = false;
    ShowLoadingScreen(false);
}

void HomeFSM::TimeOfCycleRetrieved(bool cameFromInstructionsState) {
    loadedRemainingTime = true;
    GameSessionData::Find()->PlayerHasTournamentData = loadedUsers;
    if (loadedUsers) ShowOnlineModeInfo(cameFromInstructionsState);
}

void HomeFSM::CheckLoadedUsers(bool cameFromInstructionsState) {
    loadedUsers = true;
    GameSessionData::Find()->PlayerHasTournamentData = loadedRemainingTime;
    if (loadedRemainingTime) ShowOnlineModeInfo(cameFromInstructionsState);
}

void HomeFSM::ShowOnlineModeInfo(bool cameFromInstructionsState) {
    ResetOnlineFlags();
    GameSessionData::Find()->LastOnlineConnectionProblem.reset();
    if (cameFromInstructionsState) {
        loadTournamentDataState.RemoveBlackScreen();
        ChangeState(&showStartingDududodizuVivoPopupState);
    } else if (currentState == &browsingState) ChangeToShowOnlineModeCountdownState();
    else HasToShowOnlineModeLeaderboardTimer = true;
}

// ---- The buttons

void CheckStatusOnlineModeLeaderboardCountdownState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    auto says = [&parameters](Params key) { return parameters.Get<bool>(key); };
    HomeFsm().HasToShowOnlineModeLeaderboardTimer = false;
    if (says(Params::ForceShowing)) AddCountdownButton();
    else UpdateCountdownButton();

    if (says(Params::ForceShowing) || says(Params::CameFromLeaderboard)) ChangeToBrowsingState();
    else if (says(Params::CameFromCheckButtonState)) ChangeState(&HomeFsm().checkButtonsState);
    else Next();
}

void CheckStatusOnlineModeLeaderboardCountdownState::UpdateCountdownButton() const {
    auto& countdown = *HomeFsm().homeUIController->onlineModeCountdownController;
    bool hasData = Session().PlayerHasTournamentData;
    if (hasData ? Session().HaveJustEndedTournament : !OnlineModeUtils::ModeCanBePlayed())
        countdown.RemoveCountdownButtonView();
    else if (hasData && !countdown.HasCountdownShowed()) AddCountdownButton();
}

void CheckStatusOnlineModeLeaderboardCountdownState::AddCountdownButton() const {
    auto& cycle = Service<CycleOnlineModeTimerService>();
    auto& isResultDue = Progress().Savegame()->haveToCheckIfPlayerHasWon;
    if (!isResultDue && (cycle.HasPlayerEndedTournament() || cycle.GetRemainingTime() <= TimeSpan()))
        The<OnlineCountdownTimeEndedEvent>().Fire();
    Session().LastOnlineConnectionProblem.reset();

    auto& screen = *HomeFsm().homeUIController;
    screen.onlineModeJoinButtonController->RemoveButton();
    if (isResultDue || forceCountdownEnded) {
        screen.onlineModeCountdownController->AddCountdownViewWithoutTimer();
        screen.onlineModeCountdownController->CountdownHasEnded();
    } else {
        auto& channel = The<AddOnlineModeCountdownEvent>();
        channel.TimeSpan = cycle.GetRemainingTime();
        channel.Fire();
    }
}

void CheckStatusOnlineModeLeaderboardCountdownState::ShowJoinButtonIfDue() const {
    auto& screen = *HomeFsm().homeUIController;
    if (screen.onlineModeCountdownController->HasCountdownShowed()) return;
    if (std::exchange(Session().HasToShowJoinTournamentButton, false) && OnlineModeUtils::ModeCanBePlayed())
        screen.onlineModeJoinButtonController->ShowJoinTournamentButton();
}

void CheckStatusOnlineModeLeaderboardCountdownState::CatchUp() {
    if (std::exchange(HomeFsm().HasToShowOnlineModeLeaderboardTimer, false)) UpdateCountdownButton();
    ShowJoinButtonIfDue();
    ForceUpdateCountdowns();
    if (Progress().Savegame()->haveToCheckIfPlayerHasWon)
        HomeFsm().homeUIController->onlineModeCountdownController->CountdownHasEnded();
}

}    // namespace game
