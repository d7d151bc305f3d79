#pragma once

#include "app/fsm/FSM.h"

namespace game {

class AnalyticGameEvent;
class GameConfig;
class GameSessionData;
class SavegameManagerService;

// What the states of a level and those of the yard have in common. Whatever one of them listens to, it stops listening
// when it is left.
class FlowState : public FSM::FSMState {
public:
    void Enter(const Parameters& parameters) override;    // overrides call it first
    void Exit(FSMState* nextState) override;

    // Back to the state that this one was entered from. A visit to another state that has led back here doesn't count.
    void ChangeToPreviousState() { ChangeState(enterState); }

protected:
    static const game::GameConfig& GameConfig();
    static GameSessionData& Session();
    static SavegameManagerService& Progress();
    static void Record(AnalyticGameEvent&& event);
    static bool HaveGemsDiscount();

    FSMState* enterState = nullptr;
    FSMState* exitState = nullptr;    // the state that last followed this one
    Connections listening;            // cut at the exit, even from an event that is just being raised
};

}    // namespace game
