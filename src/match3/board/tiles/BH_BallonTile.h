#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// A coloured balloon, which has match rules of its own.
class BH_BallonTile : public DefaultTile {
public:
    void InitComponent(bool forceInit) override {
        DefaultTile::InitComponent(forceInit);
        health = 1;
    }

protected:
    bool PreDestroy() override { return PreDestroyGameTile(false); }
};

}    // namespace game
