#pragma once

#include "data/Engine.h"

namespace engine {
class Component;
}

namespace game {

class DefaultTile;

// Has a tile go that can't stay, even where the cell forbids destroying tiles.
void RemoveFromBoard(DefaultTile& tile, Component* source, bool useEffect);

}    // namespace game
