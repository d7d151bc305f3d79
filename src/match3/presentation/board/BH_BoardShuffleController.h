#pragma once

#include "data/AssetReferences.h"
#include "match3/engine/board/BoardShuffleController.h"

namespace game {

// The game's reshuffle: when its notice has been read, the tiles shrink to nothing and grow again in their new cells.
class BH_BoardShuffleController : public BoardShuffleController {
public:
    Template effectReshuffle;    // a burst where a tile vanishes, which takes itself away

protected:
    Routine InCoroutine(TileList shuffles) override;
    Routine OutCoroutine(TileList shuffles) override;
};

}    // namespace game
