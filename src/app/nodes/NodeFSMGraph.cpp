#include "NodeFSMGraph.h"

namespace game {

NodeFSMGraph::NodeFSMGraph(const NodeFSMGraph& other) : Object(other) {
    CopyScope scope;
    for (auto& [original, copy] : other.nodes) {
        auto& node = *nodes.emplace_back(copy(*original), copy).node;
        node.graph = this;
        scope.Copied(*original, node);
    }
    scope.Redirect();
}

void NodeFSMGraph::Initialize(NodeFSM& machine) {
    currentState = previousState = nullptr;
    for (auto& entry : nodes) {
        if (auto* state = dynamic_cast<NodeFSMState*>(entry.node.get())) {
            state->fsm = &machine;
            state->Initialize();
        } else if (auto* simple = dynamic_cast<SimpleNodeFSM*>(entry.node.get())) simple->fsm = &machine;
    }
}

void NodeFSMGraph::SetCurrentState(NodeFSMState* state, const Parameters& parameters) {
    if (currentState) {
        currentState->Exit(state);
        previousState = currentState;
    }
    currentState = state;
    if (!state) return;
    OnStateChange.Raise(state);
    if (currentState == state) state->Enter(parameters);    // a handler may have changed it again
}

void NodeFSMGraph::GoToNextState() {
    if (currentState) currentState->GoToNextState();
    else GoToInitState();
}

NodeFSMState* NodeFSMGraph::ChangeToState(std::type_index type, const Parameters& parameters) {
    SetCurrentState(GetDogStateFromRuntimeType(type), parameters);
    return currentState;
}

NodeFSMState* NodeFSMGraph::GetDogStateFromRuntimeType(std::type_index type) const {
    auto found = std::ranges::find_if(nodes, [&](auto& entry) { return type == typeid(*entry.node); });
    return found == nodes.end() ? nullptr : dynamic_cast<NodeFSMState*>(found->node.get());
}

}    // namespace game
