#pragma once

#include "app/splash/AccountStates.h"
#include "home/flow/states/BaseHomeState.h"

// The settings, and the player's account.
namespace game {

class BasePopup;

// The settings of the yard, and the choice of the language that they lead to.
class HomeSettingsState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void ShowSettingsPanel();
    void ShowLanguages();
    void CloseFor(BasePopup& popup, std::function<void()> whatFollows);
    void OnCancelHandler();
};

// Lets the player sign in or out, from the settings.
class HomeLoginSocialState : public LoginSocialState {
protected:
    void PlayerGotConnectedToFirebase() override;
};

// Asks before the yard is left for the splash screen.
class HomeLogoutState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

// Compares the progress with the cloud, and returns to the yard or to the settings.
class HomeConflictAndRestartGameState : public ConflictAndRestartGameState {
protected:
    void ExitHandler() override;
};

}    // namespace game
