#pragma once

#include "app/popups/BasePopup.h"
#include "services/sound/SettingsSoundControlHelper.h"

#include <optional>

namespace engine {
class Label;
}

namespace game {

class LocalizedLabel;
class ShowFirebaseUserIDView;

// The settings of the yard. It switches music and sounds itself, and leaves all else to its opener.
class SettingsHomePopup : public BasePopup {
public:
    void Initialize() override;
    void OnClosePopup();
    void UpdateFirebaseID();

    Event<> OnRate, OnContactSupport;           // the popup stays open
    Event<> OnSaveProgress, OnShowLanguages;    // the opener closes it

    Ref<Button> supportButton, rateUsButton, saveProgress, showLanguages;
    SettingsSoundControlHelper::SoundButtons musicButtons, sfxButtons;
    Ref<Label> versionLabel;    // may be none
    Ref<LocalizedLabel> saveProgressText;
    Ref<ShowFirebaseUserIDView> showFirebaseIDView;
    std::string saveProgressKeyID = "SaveProgressButtonKeyId", disconnectKeyID = "DisconnectKeyId";

    void OnBackKey() override { OnClosePopup(); }

private:
    void RateUsRequired();
    void SendSupportEmail();
    void SaveProgress();
    void ShowLanguages();
    void RemoveListeners() { clicks.Disconnect(); }
    void RaiseUnlessRepeated(Event<>& request);

    std::optional<SettingsSoundControlHelper> settingsSoundControlHelper;
    Connections clicks;
    Connection signIns;
    double deafUntil = 0;    // in real time
};

}    // namespace game
