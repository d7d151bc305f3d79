#include "OnlineModeUtils.h"

#include "app/services/ServiceLocator.h"
#include "services/config/RemoteConfigManager.h"
#include "services/online/FirebaseConnector.h"
#include "services/save/SavegameManagerService.h"

namespace game {

bool OnlineModeUtils::ModeCanBePlayed() {
    auto& remote = Service<RemoteConfigManager>();
    return Service<FirebaseConnector>().FirebaseUser() &&
           remote.GetBooleanValue(RemoteConfigStrings::OnlineModeEnabled) &&
           remote.GetDoubleValue(RemoteConfigStrings::LevelOnlineModeActive) <=
               Service<SavegameManagerService>().MaxLevelWon();
}

}    // namespace game
