#pragma once

#include "match3/board/View.h"

namespace game {

// The view of the colour bomb, which stays until the bomb's effect has ended.
class BH_RainbowTileView : public View {
public:
    void LaunchFinishDestruction(End endCallback) {
        OnDestroyViewFinished = std::move(endCallback);
        RaiseOnDestroyViewFinished();
    }
};

}    // namespace game
