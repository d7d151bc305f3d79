#pragma once

#include "match3/board/play/AbstractTileInput.h"

namespace game {

// Lets the player swap tiles by dragging them and set off specials by tapping them.
class TilePlayerInput : public AbstractTileInput {
public:
    bool switchEnabled = true;
    bool tapEnabled = true;
};

}    // namespace game
