#include "JourneyStates.h"

#include "home/flow/HomeFSM.h"

namespace game {

void LevelQuestEventCheckState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void ShowLevelQuestEventState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void HomeFSM::ChangeToShowLevelQuestStateFromTutorial(JourneyView journey, bool openInfoPopup) {
    using Params = ShowLevelQuestEventState::Params;
    ChangeState(&showLevelQuestEventState,
                Parameters{{Params::LevelEventQuest, journey}, {Params::OpenInfoPopup, openInfoPopup}});
}

}    // namespace game
