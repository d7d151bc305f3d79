#pragma once

#include "match3/board/tiles/BH_LayeredTile.h"
#include "match3/board/tiles/ITileBlocker.h"
#include "match3/board/tiles/ITileMovable.h"

namespace game {

// A layered tile that can be moved about. Line effects stop at it.
class LayeredTileMovableTile : public BH_LayeredTile, public ITileMovable, public ITileBlocker {
public:
    void OnCreate() override {
        BH_LayeredTile::OnCreate();
        MoveWithNoMatch = BlockTriggers = true;
    }

protected:
    AbstractEffect* InstanceDestructionEffect(Match3BoardElement& at) override;    // the effect may be of any class
};

}    // namespace game
