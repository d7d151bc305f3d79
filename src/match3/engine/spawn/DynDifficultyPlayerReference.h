#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"

#include <utility>
#include <vector>

namespace game {

// How an average player does on the levels up to this one.
struct PlayerKPI {
    float avgRemainingMoves = 0;    // at a win
    float avgRetries = 0;
    int untilLevel = 0;

    static Members Fields(auto list) {
        return Named<&PlayerKPI::avgRemainingMoves, &PlayerKPI::avgRetries, &PlayerKPI::untilLevel>(list);
    }
};

// What a player's skill is compared with.
class DynDifficultyPlayerReference : public DataAsset {
public:
    std::vector<PlayerKPI> playerKPIs;    // from the highest level down

    // The average moves left and retries on a level. Both are -1 for a level beyond the last one listed.
    std::pair<float, float> GetAvgMovesAndRetries(int numLevel) const {
        for (auto band = playerKPIs.rbegin(); band != playerKPIs.rend(); ++band)
            if (band->untilLevel >= numLevel) return {band->avgRemainingMoves, band->avgRetries};
        return {-1, -1};
    }

    static Members Fields(auto list) { return Named<&DynDifficultyPlayerReference::playerKPIs>(list); }
};

}    // namespace game
