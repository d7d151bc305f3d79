#pragma once

#include "data/Engine.h"
#include "engine/base/Object.h"

#include <vector>

namespace game {

class DefaultTile;

// Tiles that may go while the list is kept: an entry then reads as null.
using TileList = std::vector<Ref<DefaultTile>>;

}    // namespace game
