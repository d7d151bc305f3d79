#pragma once

#include "match3/board/tiles/LayeredTile.h"

namespace game {

// The game's layered tile: when its last layer is gone, a fresh tile takes its place.
class BH_LayeredTile : public LayeredTile {
public:
    static inline Event<BH_LayeredTile&> OnLayeredTileLiberated;

    Template tilePrefabAfterLiberation;
    bool isDestructibleWithNearbyDestruction = false;    // also breaks when a neighbour goes

protected:
    bool PreDestroy() override { return PreDestroyGameTile(true); }
};

}    // namespace game
