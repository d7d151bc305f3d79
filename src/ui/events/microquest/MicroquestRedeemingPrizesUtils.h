#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"

#include <functional>

namespace game {

// Ends the show of a quest's bar: one popup lists the prizes that were granted during it.
class MicroquestRedeemingPrizesUtils {
public:
    void CheckIfSHowRewardPopup();

    std::function<void()> OnEndingWithoutShowingRewardsPopup, OnEndingWAfterShowingRewardsPopup;

private:
    void GoToShowRewardsTrailsState();

    Connection closing;
};

}    // namespace game
