#pragma once

#include "home/dogs/machine/BaseDogState.h"

namespace game {

// Decides at once what the dog does next, among the states at its exit. Where that comes to nothing, the dog walks.
class DogAIState : public BaseDogState {
public:
    void Enter(const Parameters& parameters) override;

    float minDistance = 1;                                            // of a walk
    float minWaitUntilChangeState = 3, maxWaitUntiChangeState = 8;    // seconds of a pose

private:
    bool IsInTheWay() const;
    std::vector<BuilderElement*> FreeElements() const;
    NodeFSMState* Choose(bool hasObjects) const;
    void Greet();
    void Walk();
};

}    // namespace game
