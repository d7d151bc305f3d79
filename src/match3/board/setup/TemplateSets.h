#pragma once

#include "data/BaseSet.h"
#include "data/BoardTypes.h"
#include "match3/board/TileColorType.h"

namespace game {

class Blocker;
class DefaultTile;
enum class BlockerType;

// The templates of cells.
class BoardPieceSet : public BaseSet {
public:
    // The object of a cell has its template's name after its place, and maybe more: "[3,4] Cell".
    std::string GetPrefabId(const SceneObject& object) const override;
};

// The templates of tiles, one for each kind and colour.
class TileSet : public BaseSet {
public:
    // With ignoreNoneColor, asking for no colour finds the first one of the kind, whatever its colour.
    DefaultTile* GetPrefabByTypeAndColor(TileType type, TileColorType color, bool ignoreNoneColor) const;
    std::vector<DefaultTile*> GetPrefabsByType(TileType type) const;
};

// The templates of walls.
class BlockerSet : public BaseSet {
public:
    Blocker* GetPrefabByType(BlockerType type) const;
};

}    // namespace game
