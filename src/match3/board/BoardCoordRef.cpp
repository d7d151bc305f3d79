#include "BoardCoordRef.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

BoardCoordRef::BoardCoordRef(const Match3BoardPiece* piece) {
    if (!piece) return;
    auto coord = piece->BoardCoord();
    row = coord.Row;
    col = coord.Col;
}

Match3BoardPiece* BoardCoordRef::GetMatch3BoardPiece(const BoardData* board) const {
    return board ? (*board)[row, col] : nullptr;
}

DefaultTile* BoardCoordRef::GetTile(const BoardData* board) const {
    auto* piece = GetMatch3BoardPiece(board);
    return piece ? piece->Tile() : nullptr;
}

}    // namespace game
