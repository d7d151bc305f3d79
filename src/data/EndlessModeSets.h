#pragma once

#include "data/ProductReceived.h"

namespace game {

// A step of the endless mode's reward track.
struct EndlessModePhase {
    int levelsToComplete = 0;    // counted from the phase's start
    std::vector<ProductReceived> prizeList;
    static Members Fields(auto list) {
        return list(Field("levelsToComplete", &EndlessModePhase::levelsToComplete),
                    Field("prizeList", &EndlessModePhase::prizeList));
    }
};

struct EndlessModeSet {
    std::vector<EndlessModePhase> endlessModePhase;
    bool hasToRepeat = false;    // for ever: no later set is reached
    static Members Fields(auto list) {
        return list(Field("endlessModePhase", &EndlessModeSet::endlessModePhase),
                    Field("hasToRepeat", &EndlessModeSet::hasToRepeat));
    }
};

struct EndlessModeSets : DataAsset {
    std::vector<EndlessModeSet> infiniteModeSetsList;
    static Members Fields(auto list) {
        return list(Field("infiniteModeSetsList", &EndlessModeSets::infiniteModeSetsList));
    }
};

}    // namespace game
