#include "HomeTutorialState.h"

#include "home/flow/HomeFSM.h"

namespace game {

void HomeTutorialState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void HomeFSM::GoToTutorialStateLoadingTutorial(HomeTutorialName tutorialName) {
    ChangeState(&homeTutorialState, Parameters{{HomeTutorialState::Params::ForcedTutorialToStart, tutorialName}});
}

}    // namespace game
