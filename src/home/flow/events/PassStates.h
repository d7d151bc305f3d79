#pragma once

#include "home/flow/shopping/Shopping.h"

namespace game {

class WaglyPassLiveOpPopUp;

// Starts a season when it is first seen, and brings its button and badge up to date.
class WaglyPassLiveOpCheckState : public BaseHomeState {
public:
    enum class Params { StateToGoAfter, CameFromWaglyPassItSelf };

    void Enter(const Parameters& parameters) override;
    bool IsDue() const;    // whether `CheckButtonsState` has to lead to this state
};

// The popup of the season pass, in which rewards are claimed and the pass is activated.
class ShowWaglyPassLiveOpState : public BaseBundleState {
public:
    enum class Params { WaglyPassLiveOp, OpenInfoPopup };

    void Enter(const Parameters& parameters) override;

private:
    void Activate(const Bundle& bundle);
    void Welcome(std::shared_ptr<AdoptedDog> dog);    // if there is one, the popup makes way for its arrival
    void Leave();

    Ref<WaglyPassLiveOpPopUp> popup;
};

}    // namespace game
