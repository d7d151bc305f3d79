#pragma once

#include "data/TutorialTypes.h"
#include "home/flow/states/BaseHomeState.h"

namespace game {

struct HomeTutorialConfig;

// Runs the tutorial that is due, or goes on with the one that has led through other states. Afterwards it opens what the
// tutorial was about.
class HomeTutorialState : public BaseHomeState {
public:
    enum class Params { ForcedTutorialToStart };

    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;
    void Update() override;

private:
    void OnTutorialFinishedHandler(HomeTutorialName finished);

    const HomeTutorialConfig* due = nullptr;    // the tutorial to run; null once it has begun
};

}    // namespace game
