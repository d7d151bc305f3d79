#pragma once

#include "match3/engine/matches/MatchRuleComboBase.h"

namespace game {

// A straight line of balloons and plain tiles. A new tile takes the place of each balloon.
class MatchRuleBalloonPoints : public MatchRuleComboBase {
public:
    MatchRuleBalloonPoints() { WaitForCombineAnimWithTargetTiles = true; }

    bool IsMatchWith(const DefaultTile& tileA, const DefaultTile& tileB) const override;
    bool IsRuleCompleted(Batch& batch) const override;
    void RaiseMatchActions(const TileList& tiles, bool destroy) override;
    TileType GetTileForCombo(const TileList&) const override { return specialTileForRow; }

    TileType specialTileForRow = TileType::NORMAL;

protected:
    bool CanCreateNewPiece(const DefaultTile& tile) const override;

private:
    Routine ReplaceBalloons(TileList tiles, Ref<Match3BoardPiece> resultPiece);
};

// Balloons and plain tiles that also form the shape of another rule. Both rules get their new tile, each in a cell of
// its own. In the finder's list this rule goes before the other one for balloons.
class MatchRuleBalloonWithSpecialPoints : public MatchRuleComboBase {
public:
    MatchRuleBalloonWithSpecialPoints() { WaitForCombineAnimWithTargetTiles = true; }

    bool IsRuleCompleted(Batch& batch) const override;
    void RaiseMatchActions(const TileList& tiles, bool destroy) override;
    TileType GetTileForCombo(const TileList& tiles) const override;    // the special that the shape makes

private:
    const MatchRuleBalloonPoints* BalloonRule() const;
    const MatchRuleComboBase* ShapeOf(const Batch& batch) const;    // the one that needs the most tiles, or null
    Match3BoardPiece* GetRandomlyBoardPieceForAction(const TileList& tiles, const Match3BoardPiece& specialPiece) const;
};

}    // namespace game
