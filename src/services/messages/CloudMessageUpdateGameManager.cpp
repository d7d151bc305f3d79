#include "CloudMessageUpdateGameManager.h"

#include "app/services/ServiceLocator.h"
#include "app/util/Version.h"
#include "engine/base/Preferences.h"
#include "engine/base/Strings.h"
#include "platform/Device.h"
#include "services/analytics/AnalyticsService.h"
#include "services/messages/CloudMessagePopUpManager.h"

namespace game {

static std::string InstalledVersion() { return The<platform::Device>().system.ApplicationVersion(); }

CloudMessageUpdateGameManager::CloudMessageUpdateGameManager(CloudMessagePopUpManager& popUps)
    : CloudPopUpManager(popUps) {
    connections += listener.TokenReceived.Subscribe(this, &CloudMessageUpdateGameManager::OnTokenReceived);
    connections += listener.MessageReceived.Subscribe(this, &CloudMessageUpdateGameManager::OnMessageReceived);
}

void CloudMessageUpdateGameManager::OnTokenReceived() {
    if (ParseVersion(LoadVersion()) > ParseVersion(InstalledVersion())) ShowUpdateGamePanel();
}

void CloudMessageUpdateGameManager::OnMessageReceived(const platform::Message& message) {
    LogInfo(Format("OnMessageReceived and has something {0}", !message.data.empty()));
    Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::OpenedByNotificationEvent());
    auto version = message.data.find(GAMEVERSION);
    if (version == message.data.end())
        return LogError(Format("Expected '{0}' parameter on Cloud Message data", GAMEVERSION));
    CheckVersion(version->second);
    if (auto* intent = The<platform::Device>().system.LaunchIntent()) intent->erase(GAMEVERSION);
}

void CloudMessageUpdateGameManager::ReadIntent() {
    auto* intent = The<platform::Device>().system.LaunchIntent();
    if (!intent) return LogError("Not existing Intent");
    auto version = intent->find(GAMEVERSION);
    if (version == intent->end()) return;
    if (version->second.empty()) return LogError("Intent found but version data is not included on it.");
    LogWarning("Intent found with version data : " + version->second);
    CheckVersion(version->second);
    intent->erase(version);
}

void CloudMessageUpdateGameManager::CheckVersion(const std::string& text) {
    auto announced = ParseVersion(text), installed = ParseVersion(InstalledVersion());
    if (!announced) LogError("Version on Cloud Message data (" + text + ") is no version number");
    else if (announced == installed)
        LogWarning("Version on Cloud Message data is the same as the current version (" + text + ")");
    else if (announced < installed)
        LogError(Format("Version on Cloud Message data ({0}) is older than current version ({1})", text,
                        InstalledVersion()));
    else {
        ShowUpdateGamePanel();
        SaveVersion(text);
    }
}

std::string CloudMessageUpdateGameManager::LoadVersion() {
    return The<Preferences>().GetString(KEYPREFGAMEVERSION, "0.0.0");
}

void CloudMessageUpdateGameManager::SaveVersion(const std::string& text) {
    The<Preferences>().SetString(KEYPREFGAMEVERSION, text);
}

void CloudMessageUpdateGameManager::ShowUpdateGamePanel() {
    CloudPopUpManager.AddShowRequestGamePanel(PopUpType::UpdateRequiredPopUp);
}

}    // namespace game
