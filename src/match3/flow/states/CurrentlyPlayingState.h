#pragma once

#include "match3/flow/states/BaseGameState.h"

namespace game {

// The player has the board. This state alone acts on the end of the level, also on one that came while it was away.
class CurrentlyPlayingState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

private:
    void ResumePlay();
    void OnWinPendingHandler();
    static bool CanBeInterrupted();
};

}    // namespace game
