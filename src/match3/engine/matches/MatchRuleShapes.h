#pragma once

#include "match3/engine/matches/MatchRuleComboBase.h"

namespace game {

// The base of the rules for two lines that share a tile. They make a special even in levels where no other match does.
class MatchRuleTwoLines : public MatchRuleComboBase {
public:
    bool CheckRuleEnabled() const override { return true; }

protected:
    Match3BoardPiece* GetBoardPieceDefaultForAction(const TileList& tiles) const override;
};

// Two lines that meet at an end of both.
class MatchRuleL : public MatchRuleTwoLines {
public:
    TileType GetTileForCombo(const TileList&) const override { return specialTileForL; }

    TileType specialTileForL = TileType::NORMAL;

protected:
    bool FormsShape(Batch& batch) const override;
};

// A T or a plus.
class MatchRuleCross : public MatchRuleTwoLines {
public:
    MatchRuleCross() { WaitForCombineAnimWithTargetTiles = true; }
    TileType GetTileForCombo(const TileList&) const override { return specialTileForCross; }

    TileType specialTileForCross = TileType::NORMAL;

protected:
    bool FormsShape(Batch& batch) const override;
};

// One long line. A single tile beside it stays out of the match; more of them come along.
class MatchRuleLineCombo : public MatchRuleComboBase {
public:
    TileType GetTileForCombo(const TileList& tiles) const override;

    TileType specialTileForRow = TileType::NORMAL;
    TileType specialTileForColumn = TileType::NORMAL;

protected:
    bool FormsShape(Batch& batch) const override;
    Match3BoardPiece* GetBoardPieceDefaultForAction(const TileList& tiles) const override;
};

// Two by two tiles.
class MatchRuleSquare : public MatchRuleComboBase {
public:
    TileType GetTileForCombo(const TileList&) const override { return specialTileForSquare; }

    TileType specialTileForSquare = TileType::NORMAL;

protected:
    bool FormsShape(Batch& batch) const override;
    Match3BoardPiece* GetBoardPieceDefaultForAction(const TileList& tiles) const override;
};

// A group with enough specials that the player hasn't moved. It is left alone.
class MatchRuleSpecial : public MatchRuleBase {
public:
    bool IsMatchWith(const DefaultTile&, const DefaultTile&) const override { return false; }
    bool IsRuleCompleted(Batch& batch) const override;
    bool RuleCompletedWithBalloons(Batch& batch) const override;
    void RaiseMatchActions(const TileList&, bool) override {}
};

}    // namespace game
