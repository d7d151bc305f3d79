#include "CheckButtonsState.h"

#include "home/flow/HomeFSM.h"

namespace game {

void CheckButtonsState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    auto& machine = HomeFsm();
    if (machine.waglyPassLiveOpCheckState.IsDue()) return ChangeState(&machine.waglyPassLiveOpCheckState);
    if (machine.roadMapCheckState.IsDue()) return ChangeState(&machine.roadMapCheckState);
    Next();
}

}    // namespace game
