#include "RoadMapStates.h"

#include "home/flow/HomeFSM.h"

namespace game {

void RoadMapCheckState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeState(&HomeFsm().checkButtonsState);
}

bool RoadMapCheckState::IsDue() const { return false; }

void ShowRoadMapState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

}    // namespace game
