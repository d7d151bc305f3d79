#include "BoardPiecesBoardController.h"

#include "match3/board/Match3BoardPiece.h"

namespace game {}    // namespace game
