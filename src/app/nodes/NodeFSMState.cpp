#include "NodeFSMState.h"

#include "app/nodes/NodeFSM.h"

namespace game {

void NodeFSMState::GoToNextState() {
    if (auto* next = exit.FirstConnected()) graph->SetCurrentState(dynamic_cast<NodeFSMState*>(next));
}

RoutineHandle NodeFSMState::StartCoroutine(Routine routine) { return fsm->StartRoutine(std::move(routine)); }

void EndState::GoToNextState() { graph->GoToInitState(); }

void InterruptionState::GoToNextState() {
    for (auto& node : exit.connected)
        if (auto* state = dynamic_cast<NodeFSMState*>(node.Get()); state && nextState == typeid(*state))
            return graph->SetCurrentState(state, parameters);
    graph->GoToInitState();
}

}    // namespace game
