#include "HomeAccountStates.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "home/flow/HomeFSM.h"
#include "services/device/RateAppManagerService.h"
#include "services/online/FirebaseConnector.h"
#include "services/session/GameSessionData.h"
#include "services/tournament/OnlineModeUtils.h"
#include "services/tournament/TournamentParticipation.h"
#include "ui/popups/AccountPopups.h"
#include "ui/popups/settings/LanguagesHomePopup.h"
#include "ui/popups/settings/SettingsHomePopup.h"

namespace game {

static HomeFSM& AsHome(FSM* fsm) { return static_cast<HomeFSM&>(*fsm); }

// ---- The settings

void HomeSettingsState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    ShowSettingsPanel();
}

void HomeSettingsState::ShowSettingsPanel() {
    auto& popup = PopUpManager::Instance()->Show<SettingsHomePopup>(PopUpType::MapSettings, false);
    popup.Initialize();
    listening = {};
    listening += popup.OnCancel.Subscribe(this, &HomeSettingsState::OnCancelHandler);
    listening += popup.OnRate.Subscribe([] { Service<RateAppManagerService>().Rate(); });
    listening += popup.OnContactSupport.Subscribe([] { Service<RateAppManagerService>().ContactSupport(); });
    listening += popup.OnShowLanguages.Subscribe([this, &popup] { CloseFor(popup, [this] { ShowLanguages(); }); });
    listening += popup.OnSaveProgress.Subscribe(
        [this, &popup] { CloseFor(popup, [this] { ChangeState(&HomeFsm().homeLoginSocialState); }); });
}

void HomeSettingsState::CloseFor(BasePopup& popup, std::function<void()> whatFollows) {
    listening = {};
    listening += popup.OnPopupClosed.Subscribe(std::move(whatFollows));
    popup.Close();
}

void HomeSettingsState::ShowLanguages() {
    auto& popup = PopUpManager::Instance()->Show<LanguagesHomePopup>(PopUpType::LanguagesSettings, false);
    popup.Initialize();
    listening += popup.OnCancel.Subscribe(this, &HomeSettingsState::ShowSettingsPanel);
}

void HomeSettingsState::OnCancelHandler() {
    auto& connector = Service<FirebaseConnector>();
    bool hadConflicts = std::exchange(Session().PlayerHadHadConflicts, false);
    if (connector.ServiceInitialized() && OnlineModeUtils::ModeCanBePlayed() && !hadConflicts &&
        The<TournamentParticipation>().IsUnknown())
        ChangeState(&HomeFsm().loadTournamentDataState);    // the player has signed in here
    else ChangeToBrowsingState();
}

// ---- Signing in and out

void HomeLoginSocialState::StatusLoadingScreen(bool status) { HomeFSM::ShowLoadingScreen(status); }

void HomeLoginSocialState::PlayerGotConnectedToFirebase() {
    Unsubscribe();
    AsHome(fsm).ChangeToConflictStateByLoginInInSettings();
}

void HomeLoginSocialState::ExitHandler() {
    Unsubscribe();
    StatusLoadingScreen(false);
    GameSessionData::Find()->PlayerIsInSignInFlow = false;
    AsHome(fsm).Settings();
}

void HomeLogoutState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    auto& popup = PopUpManager::Instance()->Show<LogoutPopup>(PopUpType::LogoutConfirmPopup, false);
    popup.Initialize();
    listening += popup.OnConfirm.Subscribe(&HomeFsm(), &HomeFSM::GoToSplashState);
    listening += popup.OnCancel.Subscribe([this] { ChangeToPreviousState(); });
}

// ---- Comparing the progress

void HomeConflictAndRestartGameState::StatusLoadingScreen(bool status) { HomeFSM::ShowLoadingScreen(status); }

bool HomeConflictAndRestartGameState::HaveToShowConnectedOkPopup() const {
    return Service<FirebaseConnector>().FirebaseUser() && comingFromSettings;
}

void HomeConflictAndRestartGameState::ExitHandler() {
    GameSessionData::Find()->PlayerIsInSignInFlow = false;
    if (comingFromSettings) AsHome(fsm).Settings();
    else ChangeState(&AsHome(fsm).browsingState);
}

}    // namespace game
