#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// A tile under layers, which hits take off one by one: its health counts them, and the tile inside.
class LayeredTile : public DefaultTile {
public:
    static inline Event<LayeredTile&, int> OnTileLayerDestroyed;    // with so much health left
};

}    // namespace game
