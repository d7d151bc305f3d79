#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/TileColorType.h"

#include <vector>

namespace game {

class DefaultTile;

// Makes tiles from a list of its own, for scenes without a board.
class TileProvider : public Component {
public:
    DefaultTile* GetTile(TileType type, TileColorType color) const;

    std::vector<Template> tilesPrefabs;
};

}    // namespace game
