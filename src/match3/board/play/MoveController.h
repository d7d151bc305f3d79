#pragma once

#include "match3/board/play/Move.h"
#include "match3/flow/logic/AbstractController.h"

#include <vector>

namespace game {

// Moves all tiles once a frame: the bottom row first, and each row from the right.
class MoveController : public AbstractController {
public:
    void RemoveMove(Move& move) {
        std::erase_if(moves, [&](auto& listed) { return listed.Get() == &move; });
    }

    bool isEnabled = true;

private:
    std::vector<Ref<Move>> moves;
};

}    // namespace game
