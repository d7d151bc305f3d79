#pragma once

#include "match3/board/TileColorType.h"
#include "match3/engine/matches/MatchRuleBase.h"

namespace game {

// The plain match: a straight line, which is destroyed.
class MatchRulePoints : public MatchRuleBase {
public:
    bool IsRuleCompleted(Batch& batch) const override;
    void InitWith(const MatchRuleBase* other) override;

    static bool IsInSameRow(const Batch& batch) { return IsInLine(batch, &BoardCoord::Row); }
    static bool IsInSameColumn(const Batch& batch) { return IsInLine(batch, &BoardCoord::Col); }

    int pointsPerTile = 100;

protected:
    // Cuts the batch down to the column of its first tile, or else to its row, if that is long enough.
    bool KeepLine(Batch& batch) const;

private:
    static bool IsInLine(const Batch& batch, int BoardCoord::* axis);
};

// Any group of one colour.
class MatchRuleByColor : public MatchRuleBase {
public:
    bool IsRuleCompleted(Batch& batch) const override;
    void InitWith(const MatchRuleBase* other) override;

    TileColorType tileColor = TileColorType::None;
};

}    // namespace game
