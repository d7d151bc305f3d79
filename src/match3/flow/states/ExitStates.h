#pragma once

#include "match3/flow/states/BaseGameState.h"

namespace game {

// Shows the level's settings: sound, and the ways to a retry and out of the level.
class SettingsState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
};

// Asks a player who hasn't moved yet whether to leave. After a move ExitLevelState asks.
class ExitLevelConfirmation : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
};

// Leaving is free before the first move. After it the player is warned that it costs the life.
class ExitLevelState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void OnQuitHavingDoneAMovementLevelHandler();
};

// The end of every way back to the yard.
class QuittingGameState : public BaseGameState {
public:
    enum class Param { QuittingReason };
    enum class QuittingReason { DoNotButMoreLives, ManuallyExiting, LevelLost, LevelWon };

    QuittingGameState() { finalState = true; }
    void Enter(const Parameters& parameters) override;
};

}    // namespace game
