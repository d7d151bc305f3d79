#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"

namespace game {

// Where the cells of a board lie, in the space of the board.
struct BoardConfiguration : DataAsset {
    float HorizontalTileDistance = 1;
    float VerticalTileDistance = 1;
    float HorizontalTileOffset = 0;
    float VerticalTileOffset = 1;
    bool Is3DMode = false;    // all cells at the same depth
    static Members Fields(auto list) {
        return Named<&BoardConfiguration::HorizontalTileDistance, &BoardConfiguration::VerticalTileDistance,
                     &BoardConfiguration::HorizontalTileOffset, &BoardConfiguration::VerticalTileOffset,
                     &BoardConfiguration::Is3DMode>(list);
    }
};

}    // namespace game
