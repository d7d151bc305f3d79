#pragma once

#include "match3/board/AbstractBoardController.h"

#include <vector>

namespace game {

class Match3BoardPiece;

// Carries a choice of cells for those who look for it on the board.
class BoardPiecesBoardController : public AbstractBoardController {
public:
    std::vector<Ref<Match3BoardPiece>> boardPieces;
};

}    // namespace game
