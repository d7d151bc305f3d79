#pragma once

#include "engine/base/Math.h"
#include "match3/board/BoardElementComponent.h"

namespace game {

class DefaultTile;
class Match3BoardPiece;

enum class FallDirection { Down, Right, Left };    // the last two slide into a lower cell beside

// Makes a tile fall. The tile belongs to its next cell at once; its object follows. One lock on the stability checker,
// owned by the tile, lasts from the start of a move to the landing.
class Move : public BoardElementComponent {
public:
    Move() = default;
    Move(const Move&);

    void Init(Component* element, bool forceInit) override;
    virtual void ExecuteMove() {}    // one frame; called by the MoveController

    // Whether the tile can go on, and where to. Unless it is only simulated, it does.
    virtual bool CheckMovement(FallDirection& fallDir, bool justSimulate);
    virtual void RaiseOnStartMove(Match3BoardPiece& destPiece);
    void RemoveComponent();    // at the destruction of its tile

    Ref<DefaultTile> tile;
    bool Actived = true;    // it may move its tile
    bool IsMoving = false;
    bool isFalling = false;
    bool IsDiagonalFalling = false;
    Vector3 MoveDir;
    float MoveVel = 0;    // in units of the board a second; 0 at rest
    float maxVel = 13;
    float initialVel = 1;
    double deltaMoveTime = 0;    // the greater, the later the tile moved

protected:
    bool unstableEnabled = false;    // holds the lock of a move
};

}    // namespace game
