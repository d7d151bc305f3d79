#pragma once

#include "app/fsm/Parameters.h"
#include "app/nodes/Node.h"
#include "engine/scene/Routine.h"

#include <optional>
#include <typeindex>

namespace game {

class NodeFSM;

// A state of a node graph. The next state is the one that its exit is connected to, unless it chooses another itself.
class NodeFSMState : public Node {
public:
    virtual void Initialize() {}    // the graph and the machine are known
    virtual void GoToNextState();
    virtual void Enter(const Parameters& /*parameters*/) {}
    virtual void Update() {}
    virtual void PhysicsStep() {}
    virtual void LateUpdate() {}
    virtual void Exit(NodeFSMState* /*nextState*/) {}

    RoutineHandle StartCoroutine(Routine routine);    // on the machine, and so it ends with that

    NodeFSM* fsm = nullptr;
    NodePort enter{this}, exit{this};
};

// Where a graph begins. It leads on at once.
class InitState : public NodeFSMState {
public:
    void Enter(const Parameters&) override { GoToNextState(); }
};

// Leads back to the beginning at once.
class EndState : public NodeFSMState {
public:
    void GoToNextState() override;
    void Enter(const Parameters&) override { GoToNextState(); }
};

// Leads on at once to the one of its connected states that was chosen before, or else back to the beginning.
class InterruptionState : public NodeFSMState {
public:
    void GoToNextState() override;
    void Enter(const Parameters&) override { GoToNextState(); }

    std::optional<std::type_index> nextState;
    Parameters parameters;    // for nextState
};

// A node that isn't a state, but knows the machine: it answers what states ask.
class SimpleNodeFSM : public Node {
public:
    std::any GetValue(const NodePort& asking) override = 0;

    NodeFSM* fsm = nullptr;
};

}    // namespace game
