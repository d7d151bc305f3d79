#pragma once

#include "app/Engine.h"
#include "data/BoardTypes.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/BoardPieceType.h"
#include "match3/board/TileColorType.h"

#include <map>
#include <vector>

namespace game {

class DefaultTile;
class Match3BoardPiece;
class TargetTravellerElementEffect;

// One row of a level's tile table. Templates stay until the game ends.
struct LevelTilesData {
    DefaultTile* tile = nullptr;
    float probability = 0;    // a weight; with 0 the tile is never drawn at random
    int numMaxInBoard = -1;
    int numMaxTotal = -1;    // in the whole level; below 0 there is no limit
};

// Knows what may come onto its board, and makes all of it: tiles, cells and effects.
class BoardDataProvider : public Component {
public:
    void InitComponent();

    // A new tile of exactly that kind and colour, off the screen until it is attached. Null when the table has none.
    DefaultTile* GetTile(TileType tileType, TileColorType tileColor);
    DefaultTile* GetTilePrefab(TileType tileType, TileColorType tileColor) const;    // the template itself

    Match3BoardPiece* GetBoardPiece(BoardPieceType type);    // a new cell, or null
    Match3BoardPiece* GetPieceInPosition(int row, int column) const;

    // The component of that class on a new copy of the template, or null.
    template<class T> T* GetEffect(const SceneObject* prefab) const {
        return prefab && prefab->Find<T>() ? Copy(*prefab).template Find<T>() : nullptr;
    }
    TargetTravellerElementEffect* GetTravellerEffect(const SceneObject* prefab, Vector3 position) const;

    std::vector<TileColorType> GetAvailableColors(bool onlyInBoard) const;    // each once, in the table's order

    std::vector<LevelTilesData> tilesData;                  // in the order of the level file
    std::map<int, TileColorType> tileGroups;                // the colours of the groups that tie spawn rules to goals
    static inline std::map<int, Colour> gizmoColorCubes;    // the editor's marker colours of these groups
};

}    // namespace game
