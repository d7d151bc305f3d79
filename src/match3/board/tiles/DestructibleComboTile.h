#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// The base of all special tiles: a tile is special exactly when it is one of these. It fires by being destroyed.
class DestructibleComboTile : public DefaultTile {
public:
    bool destroyOnTap = true;
    bool destroyOnlyBeingSourceOfInput = false;    // a swap fires it only when the player dragged it
};

}    // namespace game
