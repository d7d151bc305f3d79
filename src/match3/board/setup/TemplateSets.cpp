#include "TemplateSets.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

std::string BoardPieceSet::GetPrefabId(const SceneObject& object) const {
    auto* piece = object.Find<Match3BoardPiece>();
    if (!piece) return {};
    auto name = piece->UnformattedName();
    for (SceneObject* prefab : prefabs)
        if (prefab && name.find(prefab->name) != std::string::npos) return prefab->name;
    return BaseSet::GetPrefabId(object);
}

DefaultTile* TileSet::GetPrefabByTypeAndColor(TileType type, TileColorType color, bool ignoreNoneColor) const {
    bool anyColor = ignoreNoneColor && color == TileColorType::None;
    for (auto* tile : GetPrefabsByType(type))
        if (anyColor || tile->color == color) return tile;
    return nullptr;
}

std::vector<DefaultTile*> TileSet::GetPrefabsByType(TileType type) const {
    auto tiles = GetAllPrefabs<DefaultTile>().value_or(std::vector<DefaultTile*>());
    std::erase_if(tiles, [=](auto* tile) { return tile->TileType != type; });
    return tiles;
}

Blocker* BlockerSet::GetPrefabByType(BlockerType type) const {
    for (SceneObject* prefab : prefabs)
        if (auto* wall = prefab ? prefab->Find<Blocker>() : nullptr; wall && wall->blockerType == type) return wall;
    return nullptr;
}

}    // namespace game
