#include "HomeAccountStates.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "home/flow/HomeFSM.h"
#include "services/online/FirebaseConnector.h"
#include "services/session/GameSessionData.h"

namespace game {

static void CoverYard(bool status) {
    auto& channel = The<SetCanvasLoadingBackgroundStatusEvent>();
    channel.status = status;
    channel.Fire();
}

// ---- Comparing the progress

void HomeConflictAndRestartGameState::StatusLoadingScreen(bool status) { CoverYard(status); }

bool HomeConflictAndRestartGameState::HaveToShowConnectedOkPopup() const {
    return Service<FirebaseConnector>().FirebaseUser() && comingFromSettings;
}

void HomeConflictAndRestartGameState::ExitHandler() {
    GameSessionData::Find()->PlayerIsInSignInFlow = false;
    ChangeState(&static_cast<HomeFSM&>(*fsm).browsingState);
}

}    // namespace game
