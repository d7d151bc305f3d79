#include "SquareDestroyElementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

void SquareDestroyElementEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    auto& board = *origin->Board;
    auto [row, column] = origin->boardPosition;
    int lastRow = std::min(row + affectedRatio, board.BottomRow());
    int lastColumn = std::min(column + affectedRatio, board.numColumns - 1);
    for (int c = std::max(column - affectedRatio, 0); c <= lastColumn; ++c)
        for (int r = std::max(row - affectedRatio, 0); r <= lastRow; ++r) Affect(board[r, c]);
}

}    // namespace game
