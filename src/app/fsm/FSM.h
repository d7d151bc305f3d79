#pragma once

#include "app/fsm/Parameters.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace game {

// A flat state machine, the frame of all the game's flows. The machines that derive from it own their states.
//
// Changes are made at once, also from inside a state's Enter: the inner change is then complete before the outer Enter
// goes on, so a state returns right after it has changed the state.
class FSM : public Component {
public:
    class FSMState : public Object {
    public:
        virtual void Enter(const Parameters& /*parameters*/) {}
        virtual void Init() {}
        virtual void Exit(FSMState* nextState);    // overrides call it last
        virtual void Update() {}
        void ChangeState(FSMState* newState, const Parameters& parameters = {});
        void MyReset(bool nextLevelReset);

        Component* owner = nullptr;
        FSM* fsm = nullptr;
        std::vector<Ref<FSM>> subFSMList;    // machines that run inside this state
        bool initialState = false;
        bool recursiveState = false;    // may be entered again while it is current
        bool finalState = false;        // once entered, it isn't left any more
    };

    void AddFSMState(FSMState& existingState);
    void SetInitialState();
    void ChangeState(FSMState* newState, const Parameters& parameters = {});
    virtual void ChangeToNextState();
    void RevertToPreviousState();
    void ResetFSM(bool nextLevelReset);
    bool IsSubState(const FSMState* newState) const;

    FSMState* GetCurrentState() const { return currentState; }
    FSMState* GetPreviousState() const { return previousState; }
    const std::vector<FSMState*>& GetStates() const { return states; }
    int GetCurrentStateIndex() const;
    FSMState* GetStateFromIndex(int index) const;

    void OnFrame() override;

    Component* Owner = nullptr;    // handed to each state that is added
    std::string fsmName = "Finite state machine";
    Event<FSMState*, FSMState*> OnStateChange;    // the old one and the new one

protected:
    FSMState* currentState = nullptr;
    FSMState* previousState = nullptr;
    FSMState* nextStateFromCurrentState = nullptr;
    std::vector<FSMState*> states;
};

// A state as the value of a parameter, whatever its own class.
inline std::any StateValue(FSM::FSMState& state) { return &state; }

}    // namespace game
