#pragma once

#include "engine/motion/Tween.h"
#include "match3/board/play/Move.h"

namespace game {

// The game's movement: also through portals, and with a landing that can be seen and heard.
class BH_Move : public Move {
public:
    Event<float> OnTileInPortal, OnTileOutPortal;    // for so many seconds

protected:
    void MoveTile(Match3BoardPiece& dest) override;
    void MoveToDestination() override;
    void TileStoppedMoving() override;

private:
    void EnterPortal();
    void LeavePortal();
    void ApplyTileBounceEffect();

    enum class Portal { None, Ahead, Entering, Behind } portal = Portal::None;
    Tween bouncing;
};

}    // namespace game
