#pragma once

#include "app/popups/UIManager.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"

#include <functional>
#include <string>

namespace game {

class DogsDataManagerService;
class GameDataGetterManager;
class GameSessionData;
class HomeTutorialManager;
class SavegameManagerService;

// What a popup is about. It shows values and reports back to whoever opened it, but never changes the game itself.
//
//     auto& popup = PopUpManager::Instance()->PreloadPopUp<LogoutPopup>(PopUpType::LogoutConfirmPopup);
//     popup.Initialize();
//     confirmed = popup.OnConfirm.Subscribe(this, &LogoutState::SignOut);
//     PopUpManager::Instance()->Show(PopUpType::LogoutConfirmPopup, false);
class BasePopup : public Component {
public:
    // Before it is shown, each time. Overrides call it first.
    virtual void Initialize();

    virtual void Close();
    virtual void Cancel();
    virtual void Close(std::function<void()> action);    // which runs when the popup has closed

    virtual void OnBackKey() {}    // only the uppermost popup gets it, and not while it closes or loads
    void OnFrame() override;       // overrides call it too

    void DeactivateButtons();    // those that can be seen
    void ActivateButtons();      // all
    void SetCanvasSortOrder(int i);
    void ShowLoading();    // covers the popup until HideLoading
    virtual void HideLoading();

    Event<> OnPopupInitClose;    // before the closing animation
    Event<> OnPopupClosed;       // after the closing animation
    Event<> OnCancel;            // after OnPopupClosed, if the popup was cancelled
    Event<> OnPopupReady;        // after the opening animation

    std::string soundEventOnReady;

protected:
    virtual void OnPopupReadyHandler();

    // Set by Initialize.
    Ref<UIManager> uIManager;
    Ref<Animator> animator;
    Ref<Canvas> canvas;
    game::GameSessionData* GameSessionData = nullptr;
    game::HomeTutorialManager* HomeTutorialManager = nullptr;
    game::GameDataGetterManager* GameDataGetterManager = nullptr;
    game::DogsDataManagerService* DogsDataManagerService = nullptr;
    game::SavegameManagerService* SavegameManagerService = nullptr;

private:
    Connection ready, closed;
};

}    // namespace game
