#pragma once

#include "data/SeasonPass.h"

#include <memory>

namespace game {

struct Dog;

// How the season stands when its popup is opened.
struct WaglyPassLiveOpPopUpData {
    std::vector<int> ClaimedFreeRewards, ClaimedPassRewards;    // by the numbers of their phases
    bool GrandPrizeClaimed = false, PassActivated = false;
    int CurrentPhase = 0, BeatenLevelsInCurrentPhase = 0;
    std::vector<WaglyPassLiveOpPhaseData> Phases;
    const Bundle* PassBundle = nullptr;
    ProductReceived GrandPrizeProductReceived;
    std::shared_ptr<const game::WaglyPassLiveOpViewData> WaglyPassLiveOpViewData;
    DogType ExclusiveDogType{};
    const Dog* ExclusiveDog = nullptr;          // null if the remote values name an unknown dog
    int MaxLives = 0, BoosterMultiplier = 0;    // of an activated pass
};

}    // namespace game
