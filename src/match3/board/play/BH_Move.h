#pragma once

#include "match3/board/play/Move.h"

namespace game {

// The game's movement: also through portals.
class BH_Move : public Move {
public:
    Event<float> OnTileInPortal, OnTileOutPortal;    // for so many seconds
};

}    // namespace game
