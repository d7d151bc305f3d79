#include "FSM.h"

#include "engine/base/TypeName.h"
#include "engine/scene/SceneObject.h"

namespace game {

void FSM::FSMState::ChangeState(FSMState* newState, const Parameters& parameters) {
    fsm->ChangeState(newState, parameters);
}

void FSM::FSMState::Exit(FSMState* nextState) {
    for (auto& machine : subFSMList) {
        if (!machine) continue;
        if (auto* inner = machine->GetCurrentState()) inner->Exit(nextState);
        machine->ResetFSM(false);
        machine->Enabled(false);
    }
}

void FSM::FSMState::MyReset(bool nextLevelReset) {
    for (auto& machine : subFSMList)
        if (machine) machine->ResetFSM(nextLevelReset);
}

void FSM::AddFSMState(FSMState& existingState) {
    existingState.owner = Owner;
    existingState.fsm = this;
    existingState.Init();
    states.push_back(&existingState);
}

void FSM::SetInitialState() {
    auto initial = std::ranges::find_if(states, [](auto* state) { return state->initialState; });
    if (initial != states.end()) ChangeState(*initial);
}

void FSM::ChangeState(FSMState* newState, const Parameters& parameters) {
    if (currentState && ((newState == currentState && !currentState->recursiveState) || currentState->finalState))
        return;
    if (std::ranges::find(states, newState) == states.end())
        LogError((newState ? FullName(typeid(*newState)) : "") + " isn't contained in the current FSM: " + Host().name +
                 " add it before changing state");

    previousState = currentState;
    if (currentState && !IsSubState(newState)) currentState->Exit(newState);
    currentState = newState;
    if (newState) {
        newState->Enter(parameters);
        if (parameters.Has(0)) nextStateFromCurrentState = parameters.Get<FSMState*>(0);
    }
    OnStateChange.Raise(previousState, currentState);
}

void FSM::ChangeToNextState() {
    LogWarning("No funciona correctamente. Puede perder la referencia al siguiente estado!!");
    if (nextStateFromCurrentState) ChangeState(nextStateFromCurrentState);
}

void FSM::RevertToPreviousState() {
    if (previousState) ChangeState(previousState);
}

void FSM::ResetFSM(bool nextLevelReset) {
    currentState = previousState = nullptr;
    for (auto* state : states) state->MyReset(nextLevelReset);
}

bool FSM::IsSubState(const FSMState* newState) const {
    return currentState && std::ranges::any_of(currentState->subFSMList, [&](auto& machine) {
               return machine && std::ranges::find(machine->states, newState) != machine->states.end();
           });
}

int FSM::GetCurrentStateIndex() const {
    auto current = std::ranges::find(states, currentState);
    return current == states.end() ? -1 : static_cast<int>(current - states.begin());
}

FSM::FSMState* FSM::GetStateFromIndex(int index) const {
    auto count = static_cast<int>(states.size());
    if (index >= count)
        LogError("_index : " + std::to_string(index) +
                 " out of range for this state machine with: " + std::to_string(count) + " states in: " + Host().name);
    return states.at(static_cast<std::size_t>(index));
}

void FSM::OnFrame() {
    if (currentState) currentState->Update();
}

}    // namespace game
