#include "ApplicationManager.h"

#include "app/services/ServiceLocator.h"
#include "app/startup/CustomEventsListener.h"
#include "app/startup/Installer.h"
#include "data/WaglyConstants.h"
#include "engine/base/Clock.h"
#include "engine/base/Translations.h"
#include "engine/scene/Scenes.h"
#include "platform/Device.h"
#include "services/analytics/StartReports.h"
#include "services/config/RemoteConfigManager.h"
#include "services/device/NotificationSenderService.h"
#include "services/messages/CloudMessagePopUpManager.h"
#include "services/messages/CloudMessageRewardManager.h"
#include "services/messages/CloudMessageUpdateGameManager.h"
#include "services/online/FirebaseConnector.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "ui/popups/messages/ErrorPopup.h"

namespace game {

struct ApplicationManager::CloudMessages {
    CloudMessagePopUpManager& popUps = The<CloudMessagePopUpManager>();    // its waiting popups outlast a restart
    CloudMessageUpdateGameManager updates{popUps};
    CloudMessageRewardManager rewards{popUps};
};

void ApplicationManager::Init() {
    InitSingleton();
    Host().Need<Installer>().Init();
    Host().Need<CustomEventsListener>().Init();
    GameSessionData::Find()->secondsInForeground = static_cast<std::int64_t>(The<Clock>().RealNow());
}

void ApplicationManager::InitSingleton() {
    for (auto* other : The<Scenes>().FindAll<ApplicationManager>(Include::All))
        if (other->initialized) other->Host().Destroy();
    The<Scenes>().KeepAcrossScenes(Host());
    instance = this;
    Host().name = "(singleton) ApplicationManager";
}

void ApplicationManager::InitRestOfManagers() {
    cloudMessages = std::make_shared<CloudMessages>();
    IsHome(false);
    The<platform::Device>().system.NeverSleep();
    saveFailure = Service<SavegameManagerService>().OnSaveFailed.Subscribe([this] {
        saveFailure.Disconnect();    // the player is told only once that the device has no room
        cloudMessages->popUps.AddShowRequestGamePanel(PopUpType::ErrorPopup, [](BasePopup& popup) {
            popup.Host().Need<ErrorPopup>().SetTextErrorMsg(Translate("NotSavedTextKeyId"), ErrorPopup::Cause::NoRoom);
            return Connection();
        });
    });
    cloudMessages->updates.ReadIntent();
    initialized = true;
    RecordMarker(WaglyConstants::Initialization_End);
}

void ApplicationManager::IsHome(bool isHome) { cloudMessages->popUps.SetEnable(isHome); }

void ApplicationManager::RestartGame() {
    if (auto* session = GameSessionData::Find()) session->ResetLoadedInSplashVariables();
    Service<RemoteConfigManager>().KeepUp();    // midnight may have passed
    The<Scenes>().Load(WaglyConstants::INIT_SCENE);
}

// Who is back needs no reminder, and what it tells may no longer be true.
void ApplicationManager::OnFocus(bool gained) {
    inForeground = gained;
    auto& reminders = Service<INotificationSenderService>();
    if (!gained) return reminders.SendNotificationsWhenPlayerClosesApp();
    reminders.CancelNotifications(false);
    if (cloudMessages) cloudMessages->updates.ReadIntent();
}

void ApplicationManager::OnQuit() { Service<INotificationSenderService>().SendNotificationsWhenPlayerClosesApp(); }

void ApplicationManager::OnFrame() {
    if (!inForeground) return;
    timeAccum += The<Clock>().Delta();
    if (timeAccum < 1) return;
    timeAccum = 0;
    ++GameSessionData::Find()->secondsInForeground;
}

void ApplicationManager::OnDestroy() {
    auto* connector = FindService<FirebaseConnector>();
    if (autoLogOut && connector && connector->FirebaseUser()) connector->SignOut();
}

}    // namespace game
