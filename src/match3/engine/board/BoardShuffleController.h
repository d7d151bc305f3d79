#pragma once

#include "match3/flow/logic/AbstractController.h"

namespace game {

// Rearranges the tiles of a settled board on which the player has no move left.
class BoardShuffleController : public AbstractController {
public:
    static inline Event<> OnBoardShuffleDetected;
    static inline Event<> OnBoardShuffleFinished;
    static inline Event<> OnBoardShuffleFailed;

    bool IsBoardReshuffling = false;
};

}    // namespace game
