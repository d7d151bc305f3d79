#pragma once

#include "app/splash/AccountStates.h"
#include "home/flow/states/BaseHomeState.h"

// The settings, and the player's account.
namespace game {

// Compares the progress with the cloud, and returns to the yard or to the settings.
class HomeConflictAndRestartGameState : public ConflictAndRestartGameState {
protected:
    void StatusLoadingScreen(bool status) override;
    bool HaveToShowConnectedOkPopup() const override;
    void ExitHandler() override;
};

}    // namespace game
