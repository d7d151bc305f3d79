#pragma once

#include "match3/board/TileList.h"

#include <algorithm>

namespace game {

class MatchRuleBase;

// One found match: its tiles, and the rule that acts on them. The order of the tiles doesn't distinguish matches.
struct MatchData {
    TileList tiles;
    Ref<MatchRuleBase> rule;

    bool Contains(const DefaultTile* wanted) const {
        return std::ranges::any_of(tiles, [=](auto& tile) { return tile.Get() == wanted; });
    }
    bool operator==(const MatchData& other) const {
        return rule.Get() == other.rule.Get() && tiles.size() == other.tiles.size() &&
               std::ranges::all_of(tiles, [&](auto& tile) { return other.Contains(tile.Get()); });
    }
};

}    // namespace game
