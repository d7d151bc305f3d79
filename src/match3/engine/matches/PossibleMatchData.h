#pragma once

#include "data/BoardTypes.h"
#include "match3/engine/matches/MatchData.h"

namespace game {

// One move that the player could make, and the matches that it would bring.
struct PossibleMatchData {
    Ref<DefaultTile> triggeredTile;
    TileMoveDirection tileMovement = TileMoveDirection::Count;    // Count: no direction could be told
    std::vector<MatchData> MatchesData;

    // With the most tiles, and of equal ones the last. Null without matches.
    const MatchData* GetBestMatch() const {
        const MatchData* best = nullptr;
        for (auto& match : MatchesData)
            if (!best || match.tiles.size() >= best->tiles.size()) best = &match;
        return best;
    }
};

}    // namespace game
