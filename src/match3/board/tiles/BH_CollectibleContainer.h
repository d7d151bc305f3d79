#pragma once

#include "match3/board/tiles/BH_LayeredTile.h"

namespace game {

// A jar that gives away a collectible at every hit and when it breaks.
class BH_CollectibleContainer : public BH_LayeredTile {
public:
    void RestoreTileState() override { ReleaseTile(); }

protected:
    void OnStartGame() override {}
    void EndDestroy() override {
        RestoreTileState();
        BH_LayeredTile::EndDestroy();
    }
};

}    // namespace game
