#pragma once

#include "app/nodes/NodeFSM.h"
#include "home/dogs/machine/BaseDogState.h"

namespace game {

// The dog stays where it is until its wait is over; without one, until it is told otherwise.
class DogPoseState : public BaseDogState {
public:
    void Update() override;
    float WaitTimeUntilNextState() const { return waitTimeUntilNextState; }

protected:
    void TakePose(const Parameters& parameters, int pose, bool keepsObject = false);

    float waitTimeUntilNextState = 0;
};

// The dog stands. Any pose leads through this state to whatever needs a standing dog.
class DogStandState : public DogPoseState {
public:
    enum class Params { NextState, NextStateParams };    // a type_index and Parameters; a wait overrules them

    void Enter(const Parameters& parameters) override;
    void Update() override;
    void Exit(NodeFSMState* next) override;

    void Then(std::type_index state, Parameters parameters) { nextState = NodeStateData{state, std::move(parameters)}; }

    bool finished = false;    // with standing up

private:
    std::optional<NodeStateData> nextState;
};

class DogSitState : public DogPoseState {
public:
    void Enter(const Parameters& parameters) override;
};

class DogRestState : public DogPoseState {
public:
    enum class Params { LieValue };    // it lies unless this says that it sleeps

    void Enter(const Parameters& parameters) override;
};

}    // namespace game
