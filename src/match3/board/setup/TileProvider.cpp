#include "TileProvider.h"

#include "engine/base/Strings.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

DefaultTile* TileProvider::GetTile(TileType type, TileColorType color) const {
    for (SceneObject* prefab : tilesPrefabs)
        if (auto* tile = prefab ? prefab->Find<DefaultTile>() : nullptr;
            tile && tile->TileType == type && tile->color == color)
            return &Copy(*tile);
    LogError(Format("tile type {0} and color {1} not found", NameOf(type), NameOf(color)));
    return nullptr;
}

}    // namespace game
