#pragma once

namespace game {

// One template for each kind and colour of tile, "Tiles/NORMAL_Red" and "Tiles/SPECIAL_BOMB", and those of layered cells
// and of the ground that spreads. The sets below catalogue/board name them by these paths.
void RegisterTiles();

}    // namespace game
