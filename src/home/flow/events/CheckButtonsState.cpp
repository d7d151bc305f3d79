#include "CheckButtonsState.h"

#include "home/flow/HomeFSM.h"

namespace game {

void CheckButtonsState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    auto& machine = HomeFsm();
    if (machine.waglyPassLiveOpCheckState.IsDue()) return ChangeState(&machine.waglyPassLiveOpCheckState);
    if (machine.roadMapCheckState.IsDue()) return ChangeState(&machine.roadMapCheckState);

    auto& tournament = machine.checkStatusOnlineModeLeaderboardCountdownState;
    if (tournament.HasToShowOnlineModeLeaderboardTimer) {
        using Params = CheckStatusOnlineModeLeaderboardCountdownState::Params;
        return machine.ChangeState(&tournament, Parameters{{Params::CameFromCheckButtonState, true}});
    }
    tournament.ShowJoinButtonIfDue();
    machine.browsingState.ReorganizeRightButtons();    // before tokens fly to them or a tutorial points at one
    Next();
}

}    // namespace game
