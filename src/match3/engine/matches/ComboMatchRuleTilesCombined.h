#pragma once

#include "data/AssetReferences.h"
#include "match3/engine/matches/MatchRuleComboBase.h"

#include <array>

namespace game {

// What two specials make that are swapped into each other, in either order.
struct ComboTilesResult {
    std::array<TileType, 2> tilesTypeToCombine{};
    Template effect;                               // played in place of the two specials
    TileType tileTypeResult = TileType::NORMAL;    // without an effect: the tile that they turn into
    int affectedRatio = 1;                         // how far the effect reaches
    float delayToUnlockSources = 1;                // from the end of the effect on
};

// Two specials that the player has swapped into each other. Both go, and what the table names for them comes.
class ComboMatchRuleTilesCombined : public MatchRuleComboBase {
public:
    ComboMatchRuleTilesCombined() { WaitForCombineAnimWithTargetTiles = true; }

    bool IsRuleCompleted(Batch& batch) const override { return RuleCompletedWithBalloons(batch); }
    bool RuleCompletedWithBalloons(Batch& batch) const override;
    void RaiseMatchActions(const TileList& tiles, bool destroy) override;
    TileType GetTileForCombo(const TileList& tiles) const override;    // NORMAL when there is an effect

    // Null when they don't combine.
    const ComboTilesResult* GetResultForCombination(TileType type1, TileType type2) const;

    std::vector<ComboTilesResult> listComboTilesCombination;    // the first that fits counts
    bool active = true;                                         // in the current search

private:
    const ComboTilesResult* ResultFor(const TileList& tiles) const;
};

}    // namespace game
