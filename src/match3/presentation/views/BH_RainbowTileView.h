#pragma once

#include "match3/presentation/views/BH_TileView.h"

namespace game {

// The view of the colour bomb, which stays until the bomb's effect has ended.
class BH_RainbowTileView : public BH_TileView {
public:
    BH_RainbowTileView() { finishDestructionOverride = true; }

    void LaunchFinishDestruction(End endCallback) {
        OnDestroyViewFinished = std::move(endCallback);
        FinishDestruction();
    }
};

}    // namespace game
