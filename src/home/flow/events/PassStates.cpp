#include "PassStates.h"

#include "home/flow/HomeFSM.h"

namespace game {

void WaglyPassLiveOpCheckState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeState(&HomeFsm().checkButtonsState);
}

bool WaglyPassLiveOpCheckState::IsDue() const { return false; }

void ShowWaglyPassLiveOpState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void HomeFSM::ShowWaglyPassLiveOp(PassView pass, bool openInfoPopup) {
    using Params = ShowWaglyPassLiveOpState::Params;
    ChangeState(&showWaglyPassLiveOpState,
                Parameters{{Params::WaglyPassLiveOp, pass}, {Params::OpenInfoPopup, openInfoPopup}});
}

void HomeFSM::ChangeToCheckWaglyPassLiveOpState(BaseHomeState* stateToGoAfter, bool cameFromPass) {
    using Params = WaglyPassLiveOpCheckState::Params;
    ChangeState(&waglyPassLiveOpCheckState,
                Parameters{{Params::StateToGoAfter, stateToGoAfter}, {Params::CameFromWaglyPassItSelf, cameFromPass}});
}

}    // namespace game
