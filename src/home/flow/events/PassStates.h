#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class WaglyPassLiveOpCheckState : public BaseHomeState {
public:
    enum class Params { StateToGoAfter, CameFromWaglyPassItSelf };

    void Enter(const Parameters* parameters) override;
    bool IsDue() const;    // whether the check of the buttons has to come by here
};

class ShowWaglyPassLiveOpState : public BaseHomeState {
public:
    enum class Params { WaglyPassLiveOp, OpenInfoPopup };

    void Enter(const Parameters* parameters) override;
};

}    // namespace game
