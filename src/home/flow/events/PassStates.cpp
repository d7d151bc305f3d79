#include "PassStates.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "home/flow/HomeFSM.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "services/session/GameSessionData.h"
#include "ui/events/pass/WaglyPassLiveOpButton.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

void WaglyPassLiveOpCheckState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    auto* stateToGoAfter = parameters ? parameters->Get<BaseHomeState*>(Params::StateToGoAfter) : nullptr;
    bool cameFromPass = parameters && parameters->Get(Params::CameFromWaglyPassItSelf, false);
    Session().HasToCheckWaglyPass = false;

    if (auto& pass = Service<WaglyPassLiveOpService>(); pass.IsActive()) {
        if (!pass.HasBeenShownBefore()) {
            pass.UpdateStartDate();
            pass.StartLiveOp();
        }
        // On the way in from a level the badge keeps its number until the level's token has reached it.
        bool awaitsToken = !stateToGoAfter && !cameFromPass && Session().previousSceneType == SceneType::GameScene &&
                           pass.CanShowTokens();
        auto& news = The<AddWaglyPassLiveOpEvent>();
        news.waglyPassLiveOpViewData = pass.GetActiveWaglyPassLiveOp();
        if (!awaitsToken) news.prizesQuantity = pass.GetQuantityOfRewardsToClaim();
        news.Fire();
    }
    ChangeState(stateToGoAfter ? stateToGoAfter : &HomeFsm().checkButtonsState);
}

bool WaglyPassLiveOpCheckState::IsDue() const {
    return Service<WaglyPassLiveOpService>().IsActive() &&
           (Session().HasToCheckWaglyPass || !HomeFsm().homeUIController->waglyPassLiveOpUIController->ButtonShowed());
}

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
