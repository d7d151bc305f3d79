#pragma once

#include "engine/motion/Tween.h"
#include "match3/board/BoardElementComponent.h"

namespace game {

class DefaultTile;
class Match3BoardPiece;
class View;
struct MoveDefinition;

enum class FallDirection { Down, Right, Left };    // the last two slide into a lower cell beside

// Makes a tile fall. The tile belongs to its next cell at once; its object follows. One lock on the stability checker,
// owned by the tile, lasts from the start of a move to the landing.
class Move : public BoardElementComponent {
public:
    void Init(Component* element, bool forceInit) override;
    void ExecuteMove();    // one frame; called by the MoveController

    // Whether the tile can go on, and where to. It sets out at once, unless this is only a simulation.
    bool CheckMovement(FallDirection& fallDir, bool justSimulate);

    // Begins the fall of a tile that hangs above its cell, such as a new one.
    void RaiseOnStartMove();
    void RemoveComponent();    // at the destruction of its tile

    Ref<DefaultTile> tile;
    MoveDefinition* moveDefinition = nullptr;    // the data loader's unless it is set
    bool Actived = true;                         // it may move its tile
    bool IsMoving = false;                       // by a fall or by anything else
    bool isFalling = false;
    float MoveVel = 0;           // in units of the board a second; 0 at rest
    double deltaMoveTime = 0;    // the greater, the later the tile moved

protected:
    virtual void MoveTile(Match3BoardPiece& dest);
    virtual void MoveToDestination();
    virtual void TileStoppedMoving();
    virtual void ApplyTileBounceEffect(View& view);
    const MoveDefinition& Definition() const;    // the default settings when it has none

    float FallCurveTime = 0;    // seconds since it began to accelerate
    Tween bouncing;

private:
    bool CanFall(const Match3BoardPiece& from) const;
    bool CanSlide(const Match3BoardPiece& from, const Match3BoardPiece& to, bool justSimulate) const;
    DefaultTile* GetBottomTileInMovement() const;
    float FirstVelocity();

    float initialVel = 0;
    bool acquiredDifferentInitialVelocity = false;    // in this move
    bool unstableEnabled = false;                     // this move holds a lock on the stability checker
};

}    // namespace game
