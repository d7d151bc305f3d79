#include "PoseStates.h"

#include "engine/base/Clock.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"
#include "home/dogs/machine/DogFSM.h"

namespace game {

void DogPoseState::TakePose(const Parameters& parameters, int pose, bool keepsObject) {
    BaseDogState::Enter(parameters);
    waitTimeUntilNextState = parameters.Get(Params::WaitUntilNextState, 0.0f);
    dogController().Halt(pose);
    if (!keepsObject) dogFSM().ReleaseObject();
}

void DogPoseState::Update() {
    if (waitTimeUntilNextState > 0 && (waitTimeUntilNextState -= The<Clock>().Delta()) <= 0) GoToNextState();
}

void DogStandState::Enter(const Parameters& parameters) {
    TakePose(parameters, DogsAnimatorsParams::dogStandStateValue, parameters.Has(Params::NextState));
    finished = waitTimeUntilNextState > 0;
    if (auto* state = parameters.Find<std::type_index>(Params::NextState)) {
        nextState = NodeStateData{*state};
        if (auto* table = parameters.Find<Parameters>(Params::NextStateParams)) nextState->parameters = *table;
    }
}

void DogStandState::Update() {
    if (finished) return DogPoseState::Update();
    finished = dogController().IsStandingStill();
    if (finished && nextState) dogFSM().ChangeState(nextState->nextStep, std::move(nextState->parameters));
}

void DogStandState::Exit(NodeFSMState* next) {
    BaseDogState::Exit(next);
    nextState.reset();
    finished = true;
}

void DogSitState::Enter(const Parameters& parameters) { TakePose(parameters, DogsAnimatorsParams::dogSitStateValue); }

void DogRestState::Enter(const Parameters& parameters) {
    TakePose(parameters, parameters.Get(Params::LieValue, DogsAnimatorsParams::dogLieStateValue));
}

}    // namespace game
