#pragma once

#include "app/popups/BasePopup.h"
#include "app/widgets/LocalizedLabel.h"
#include "data/AssetReferences.h"
#include "data/OnlineTypes.h"
#include "engine/ui/Image.h"

// The popups around signing in and the cloud's copy of the progress.
namespace game {

struct Savegame;

// Offers to sign in. A player who is signed in reads since when the progress is safe, and may sign out again.
class SaveProgressPopup : public BasePopup {
public:
    void Initialize() override;
    void OnBackKey() override { Cancel(); }
    void PressGoogleButton();

    Event<> OnGoogleLogin, OnGoogleLogout;

    Ref<Label> message;
    Ref<LocalizedLabel> googleSignInLocalizedComponent;

private:
    bool signsOut = false;
};

class ConnectedOkPopup : public BasePopup {
public:
    void Init(CloudIcons cloudIcon);
    void OnBackKey() override { Cancel(); }

    Ref<Image> cloudIconImage;
};

class CloudConnectionErrorPopup : public BasePopup {
public:
    void SetCloudIcon(CloudIcons cloudIcon);    // after Initialize
    void OnBackKey() override { Cancel(); }

    Ref<Image> cloudIconImage;
};

// Tells that the cloud has newer progress. Whoever has read that restarts the game with it.
class UpdatedProgressPopup : public BasePopup {
public:
    void Init(CloudIcons cloudIcon);
    void OnBackKey() override { Restart(); }
    void Restart() { Close(); }    // its opener restarts the game when it has closed

    Ref<Image> cloudIconImage;
};

// Lets the player choose between the progress on this device and that in the cloud. Only a choice closes it.
class SavegameConflictsDetectedPopup : public BasePopup {
public:
    void Init(const Savegame& cloudData, const Savegame& localData);    // after Initialize

    void SelectCloudVersion();
    void SelectLocalVersion();

    std::function<void()> OnSelectCloudSavegame, OnSelectLocalSavegame;

    Ref<SceneObject> localContainer, cloudContainer;
    Template row;    // with a ConflictedDataView

private:
    void ShowRows(const Savegame& savegame, SceneObject& container) const;
};

// Asks whether the player really wants to sign out.
class LogoutPopup : public BasePopup {
public:
    void Confirm();

    Event<> OnConfirm;    // once the popup has closed
};

// Asks the player to install the newer version of the game.
class UpgradeGamePopup : public BasePopup {
public:
    void GoToMarketToUpgrade();
    void OnBackKey() override { Cancel(); }

    std::string upgradeGameUrl;    // the game's page in the store
};

// Shows who is signed in, for a letter to the support.
class ShowFirebaseUserIDView : public Component {
public:
    void UpdateFirebaseID(const std::optional<std::string>& id) { idText->text = id ? "ID: " + *id : ""; }

    Ref<Label> idText;
};

}    // namespace game
