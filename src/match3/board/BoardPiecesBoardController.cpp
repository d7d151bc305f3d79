#include "BoardPiecesBoardController.h"

#include "match3/board/Match3BoardPiece.h"

namespace game {

BoardPiecesBoardController::BoardPiecesBoardController(const BoardPiecesBoardController&) = default;

}    // namespace game
