#pragma once

#include "data/BaseSet.h"

namespace game {

// The templates of cells.
class BoardPieceSet : public BaseSet {};

// The templates of tiles, one for each kind and colour.
class TileSet : public BaseSet {};

}    // namespace game
