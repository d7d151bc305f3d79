#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// The game's plain coloured tile.
class BH_DefaultTile : public DefaultTile {
public:
    void InitComponent(bool forceInit) override {
        DefaultTile::InitComponent(forceInit);
        if (TileType == game::TileType::NORMAL) health = 1;
    }

protected:
    bool PreDestroy() override { return PreDestroyGameTile(true); }
};

}    // namespace game
