#pragma once

#include "app/nodes/NodeFSMState.h"
#include "engine/base/Event.h"

#include <memory>
#include <typeindex>
#include <vector>

namespace game {

// States that are connected with each other, and the one of them that is current. Whoever runs a graph does so on a
// copy of their own:
//
//     NodeFSMGraph graph;
//     auto& walk = graph.Add<WalkState>();
//     Connect(graph.Add<InitState>().exit, walk.enter);
//     machine.fsmGraph = std::make_shared<NodeFSMGraph>(graph);
//     machine.fsmGraph->Initialize(machine);
class NodeFSMGraph : public Object {
public:
    NodeFSMGraph() = default;
    NodeFSMGraph(const NodeFSMGraph& other);    // without a current state

    template<std::derived_from<Node> T> T& Add() {
        auto made = std::make_unique<T>();
        T& added = *made;
        added.graph = this;
        nodes.push_back({std::move(made), [](const Node& original) -> std::unique_ptr<Node> {
                             return std::make_unique<T>(static_cast<const T&>(original));
                         }});
        return added;
    }

    void Initialize(NodeFSM& machine);

    // Changes inside a state's Enter are complete before the outer one goes on.
    void SetCurrentState(NodeFSMState* state, const Parameters& parameters = {});
    void GoToInitState(const Parameters& parameters = {}) { SetCurrentState(GetInitialState(), parameters); }
    void GoToNextState();
    virtual NodeFSMState* ChangeToState(std::type_index type, const Parameters& parameters = {});

    // The first of that kind, or null.
    virtual NodeFSMState* GetInitialState() const { return FindFirst<InitState>(); }
    virtual NodeFSMState* GetInterruptionState() const { return FindFirst<InterruptionState>(); }
    NodeFSMState* GetDogStateFromRuntimeType(std::type_index type) const;    // of exactly this class

    Event<NodeFSMState*> OnStateChange;    // before the new state is entered
    NodeFSMState* currentState = nullptr;
    NodeFSMState* previousState = nullptr;

private:
    struct Entry {
        std::unique_ptr<Node> node;
        std::unique_ptr<Node> (*copy)(const Node&);
    };
    template<class T> T* FindFirst() const {
        for (auto& entry : nodes)
            if (T* found = dynamic_cast<T*>(entry.node.get())) return found;
        return nullptr;
    }

    std::vector<Entry> nodes;
};

}    // namespace game
