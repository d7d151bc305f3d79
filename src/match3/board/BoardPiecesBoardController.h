#pragma once

#include "match3/board/AbstractBoardController.h"

#include <vector>

namespace game {

class Match3BoardPiece;

// A list of cells that the level file gives to a board, for whoever looks for it there.
class BoardPiecesBoardController : public AbstractBoardController {
public:
    std::vector<Ref<Match3BoardPiece>> boardPieces;
};

}    // namespace game
