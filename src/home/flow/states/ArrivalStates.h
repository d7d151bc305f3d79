#pragma once

#include "home/flow/states/BaseHomeState.h"

// The steps of an arrival that ask nothing of the player.
namespace game {

// Builds the yard from the savegame.
class GardenLoadingState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

// Uncovers the yard. The first time in a run the camera flies in from afar, while the queue goes on.
class IntroGardenState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void OnShowLoadingFinish();
};

// Reports the end of a level during which the game was killed.
class SendPendingEventState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

// From here on the popups may appear that push messages ask for.
class EventEnableCloudPopUp : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

}    // namespace game
