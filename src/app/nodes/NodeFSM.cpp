#include "NodeFSM.h"

namespace game {

void NodeFSM::Init(bool) {
    available = true;
    if (auto last = currentNodeInfoState) {
        if (auto* state = GetCurrentState()) state->Enter(last->parameters);
    } else if (auto waiting = std::exchange(nextStepOnActive, nullptr)) {
        ChangeState(waiting->nextStep, waiting->parameters);
    }
}

void NodeFSM::ChangeState(std::type_index nextStep, Parameters parameters) {
    auto change = std::make_shared<const NodeStateData>(nextStep, std::move(parameters));
    if (!available) {
        nextStepOnActive = change;
        return;
    }
    currentNodeInfoState = change;
    fsmGraph->ChangeToState(nextStep, change->parameters);
}

void NodeFSM::OnFrame() {
    if (auto* state = GetCurrentState()) state->Update();
}

void NodeFSM::OnPhysicsStep() {
    if (auto* state = GetCurrentState()) state->PhysicsStep();
}

void NodeFSM::OnLateFrame() {
    if (auto* state = GetCurrentState()) state->LateUpdate();
}

}    // namespace game
