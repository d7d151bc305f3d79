#include "MatchRuleShapes.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DestructibleComboTile.h"

namespace game {

// How many tiles of the same line lie on each side of one.
struct Arms {
    Arms(const PlacedTile& placed) {
        auto [left, up, right, down] = placed.tile->MatchCount;
        longestAcross = std::max(left, right);
        longestUpright = std::max(up, down);
        isInsideRow = left >= 1 && right >= 1;
        isInsideColumn = up >= 1 && down >= 1;
        isInLine = left + right >= 2 || up + down >= 2;
    }
    int longestAcross, longestUpright;
    bool isInsideRow, isInsideColumn, isInLine;
};

static std::size_t MiddleOf(const TileList& tiles) { return (tiles.size() + 1) / 2; }

// ---- Two lines

Match3BoardPiece* MatchRuleTwoLines::GetBoardPieceDefaultForAction(const TileList& tiles) const {
    if (auto* piece = GetLastMovedPiece(tiles)) return piece;
    auto middle = MiddleOf(tiles);
    auto* piece = middle < tiles.size() ? PieceForSpecial(tiles[middle].Get()) : nullptr;
    return piece ? piece : MatchRuleComboBase::GetBoardPieceDefaultForAction(tiles);
}

bool MatchRuleL::FormsShape(Batch& batch) const {
    return std::ranges::any_of(batch, [](Arms arms) { return arms.longestAcross >= 2 && arms.longestUpright >= 2; });
}

bool MatchRuleCross::FormsShape(Batch& batch) const {
    auto isCentre = [](Arms arms) {
        return (arms.isInsideColumn && arms.longestAcross >= 2) || (arms.isInsideRow && arms.longestUpright >= 2) ||
               (arms.isInsideRow && arms.isInsideColumn);
    };
    if (std::ranges::none_of(batch, isCentre)) return false;
    std::erase_if(batch, [](Arms arms) { return !arms.isInLine; });
    return true;
}

// ---- One line

struct Line {
    int BoardCoord::* axis;
    int number = 0;
    std::ptrdiff_t length = 0;
    bool Holds(const PlacedTile& placed) const { return placed.place.*axis == number; }
};

// The row or column with the most tiles; of equal ones the one that comes first in the batch.
static Line LongestLine(const Batch& batch, int BoardCoord::* axis) {
    Line longest{axis};
    for (auto& placed : batch) {
        Line line{axis, placed.place.*axis};
        line.length = std::ranges::count_if(batch, [&](auto& other) { return line.Holds(other); });
        if (line.length > longest.length) longest = line;
    }
    return longest;
}

bool MatchRuleLineCombo::FormsShape(Batch& batch) const {
    for (auto axis : {&BoardCoord::Row, &BoardCoord::Col}) {
        auto line = LongestLine(batch, axis);
        if (line.length < MinTiles) continue;
        if (std::ssize(batch) - line.length < 2)
            std::erase_if(batch, [&](auto& placed) { return !line.Holds(placed); });
        return true;
    }
    return false;
}

TileType MatchRuleLineCombo::GetTileForCombo(const TileList& tiles) const {
    auto batch = PlacesOf(tiles);
    if (LongestLine(batch, &BoardCoord::Row).length >= MinTiles) return specialTileForRow;
    if (LongestLine(batch, &BoardCoord::Col).length >= MinTiles) return specialTileForColumn;
    return TileType::NORMAL;
}

// The special's cell: that of the tile that moved last, or else the first from the middle outwards that can take it.
Match3BoardPiece* MatchRuleLineCombo::GetBoardPieceDefaultForAction(const TileList& tiles) const {
    if (auto* piece = GetLastMovedPiece(tiles)) return piece;
    auto middle = MiddleOf(tiles);
    for (std::size_t distance = 0; distance <= middle; ++distance)
        for (auto index : {middle - distance, middle + distance})
            if (auto* piece = index < tiles.size() ? PieceForSpecial(tiles[index].Get()) : nullptr) return piece;
    return nullptr;
}

// ---- Square

bool MatchRuleSquare::FormsShape(Batch& batch) const {
    auto holds = [&](BoardCoord place) { return std::ranges::find(batch, place, &PlacedTile::place) != batch.end(); };
    return std::ranges::any_of(batch, [&](auto& placed) {
        auto corner = placed.place;
        return holds(corner + BoardCoord{0, 1}) && holds(corner + BoardCoord{1, 0}) && holds(corner + BoardCoord{1, 1});
    });
}

// The special's cell: that of the tile that moved last, or else of the plain tile farthest to the right.
Match3BoardPiece* MatchRuleSquare::GetBoardPieceDefaultForAction(const TileList& tiles) const {
    if (auto* piece = GetLastMovedPiece(tiles)) return piece;
    const DefaultTile* chosen = tiles.empty() ? nullptr : tiles.front().Get();
    int column = -1;
    for (auto& tile : tiles) {
        auto* piece = tile ? tile->BoardPiece() : nullptr;
        if (!piece || piece->boardPieceType != BoardPieceType::DEFAULT || piece->owner ||
            tile->TileType != TileType::NORMAL || piece->boardPosition.Col < column)
            continue;
        chosen = tile.Get();
        column = piece->boardPosition.Col;
    }
    auto* piece = PieceForSpecial(chosen);
    return piece ? piece : MatchRuleComboBase::GetBoardPieceDefaultForAction(tiles);
}

// ---- Specials

// A batch without balloons mustn't hold specials, so a rule that asks for some (MinTiles above 0) never fits it.
bool MatchRuleSpecial::IsRuleCompleted(Batch& batch) const {
    if (MinTiles > 0 || !CheckRuleEnabled() || ContainsBalloonTiles(batch) || ContainsDestructibleTiles(batch))
        return false;
    batch.erase(batch.begin() + 1, batch.end());
    return true;
}

bool MatchRuleSpecial::RuleCompletedWithBalloons(Batch& batch) const {
    auto isRestingSpecial = [](auto& placed) {
        return dynamic_cast<DestructibleComboTile*>(placed.tile) && !placed.tile->tileMovedDueToUsersAction;
    };
    if (!CheckRuleEnabled() || !ContainsBalloonTiles(batch) ||
        std::ranges::count_if(batch, isRestingSpecial) < MinTiles)
        return false;
    batch.erase(batch.begin() + 1, batch.end());
    return true;
}

}    // namespace game
