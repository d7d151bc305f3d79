#include "SettingsHomePopup.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/ui/Button.h"
#include "platform/Device.h"
#include "services/online/FirebaseConnector.h"
#include "ui/popups/AccountPopups.h"

namespace game {

void SettingsHomePopup::Initialize() {
    BasePopup::Initialize();
    RemoveListeners();
    clicks += rateUsButton->AddListener([this] { RateUsRequired(); });
    clicks += supportButton->AddListener([this] { SendSupportEmail(); });
    clicks += saveProgress->AddListener([this] { SaveProgress(); });
    clicks += showLanguages->AddListener([this] { ShowLanguages(); });
    settingsSoundControlHelper.emplace(sfxButtons, musicButtons).UpdateState();    // the earlier one stops listening

    if (auto* connector = FindService<FirebaseConnector>())
        signIns = connector->OnSignInWithFirebaseOk.Subscribe(this, &SettingsHomePopup::UpdateFirebaseID);
    UpdateFirebaseID();
    if (versionLabel)
        versionLabel->text = Translate("VersionTitleKeyId") + " " + The<platform::Device>().system.ApplicationVersion();
}

void SettingsHomePopup::UpdateFirebaseID() {
    auto* connector = FindService<FirebaseConnector>();
    std::optional<std::string> id;
    if (connector && connector->FirebaseUser()) id = connector->FirebaseUser()->id;
    showFirebaseIDView->UpdateFirebaseID(id);
    saveProgressText->Term(id ? disconnectKeyID : saveProgressKeyID);
}

void SettingsHomePopup::OnClosePopup() {
    settingsSoundControlHelper->Disable();
    RemoveListeners();
    Cancel();
}

void SettingsHomePopup::RateUsRequired() { RaiseUnlessRepeated(OnRate); }
void SettingsHomePopup::SendSupportEmail() { RaiseUnlessRepeated(OnContactSupport); }

// What a request opens takes a moment to appear, and a double tap would open it twice.
void SettingsHomePopup::RaiseUnlessRepeated(Event<>& request) {
    constexpr double doubleTapSeconds = 0.5;
    double now = The<Clock>().RealNow();
    if (now < deafUntil) return;
    deafUntil = now + doubleTapSeconds;
    request.Raise();
}

void SettingsHomePopup::SaveProgress() {
    RemoveListeners();
    OnSaveProgress.Raise();
}

void SettingsHomePopup::ShowLanguages() {
    RemoveListeners();
    OnShowLanguages.Raise();
}

}    // namespace game
