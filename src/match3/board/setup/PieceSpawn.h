#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/BoardPieceType.h"

namespace game {

class Match3BoardPiece;

// Decides whether droppers leave the board at its cell.
class PieceSpawn : public Component {
public:
    // Where the goal wants no droppers, the cell stays as it was.
    void ConfigureSpawn(bool& dropperActive, BoardPieceType boardPieceType, bool isFloor,
                        const Match3BoardPiece* bottom, bool isSpawner);
    // Whether the cell's spawner makes such tiles. With checkProbability the level must also draw them at random.
    bool ContainsSpecialSpawnType(TileType tileType, bool checkProbability = false) const;

    bool isTileSpawner = false;
};

// An arrow on a cell where droppers leave the board.
class BH_DropperBehaviour : public Component {
public:
    void OnCreate() override;

    Ref<SceneObject> dropTileIndicator;
};

// An arrow on a cell where droppers come.
class BH_SpawnDropperIndicator : public Component {
public:
    void OnCreate() override;

    Vector3 dropTileIndicatorLocalPosition{0, 0.5551692f, -2};
    Ref<SceneObject> dropTileIndicator;
};

}    // namespace game
