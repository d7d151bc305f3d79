#pragma once

#include "app/nodes/NodeFSMGraph.h"
#include "engine/scene/Component.h"

namespace game {

// A change of state as it was asked for.
struct NodeStateData {
    std::type_index nextStep;
    Parameters parameters;
};

// Runs a node graph. States are named by their classes:
//
//     machine.ChangeState(typeid(DogWalkState), Parameters{{DogWalkState::Params::Target, position}});
//
// What is asked for while the component is disabled waits for the next Init; of several changes the last one counts.
class NodeFSM : public Component {
public:
    virtual void Init(bool isNew);    // enters the current state again, or makes the change that has waited
    virtual void ChangeState(std::type_index nextStep, Parameters parameters = {});
    void ChangeToNextState() { fsmGraph->GoToNextState(); }

    NodeFSMState* GetCurrentState() const { return fsmGraph ? fsmGraph->currentState : nullptr; }
    NodeFSMState* GetPreviousState() const { return fsmGraph ? fsmGraph->previousState : nullptr; }

    void OnEnable() override { available = true; }
    void OnDisable() override { available = false; }
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnLateFrame() override;

    std::string fsmName = "Finite state machine";
    std::shared_ptr<NodeFSMGraph> fsmGraph;    // a template's, until the owner replaces it by a copy

protected:
    bool available = false;
    std::shared_ptr<const NodeStateData> nextStepOnActive;        // the change that waits for the next Init
    std::shared_ptr<const NodeStateData> currentNodeInfoState;    // the last change of state that was made
};

}    // namespace game
