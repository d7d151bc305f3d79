#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"
#include "match3/board/BoardCoord.h"

namespace game {

class BoardData;
class DefaultTile;
class Match3BoardPiece;

// Names a cell in a level file by its place. Whoever reads it knows which board is meant.
struct BoardCoordRef {
    int row = 0;
    int col = 0;

    BoardCoordRef() = default;
    BoardCoordRef(int row, int col) : row(row), col(col) {}
    explicit BoardCoordRef(const Match3BoardPiece* piece);

    // Null without a board. A place outside the board is an error.
    Match3BoardPiece* GetMatch3BoardPiece(const BoardData* board) const;
    DefaultTile* GetTile(const BoardData* board) const;

    static Members Fields(auto list) { return list(Field("r", &BoardCoordRef::row), Field("c", &BoardCoordRef::col)); }
};

// A cell with a priority, for those who choose among cells: the smallest number goes first.
struct BoardCoordRefPriority : BoardCoordRef {
    using BoardCoordRef::BoardCoordRef;
    int priority = 1;

    static Members Fields(auto list) {
        return Extend<BoardCoordRef>(list, Field("priority", &BoardCoordRefPriority::priority));
    }
};

}    // namespace game
