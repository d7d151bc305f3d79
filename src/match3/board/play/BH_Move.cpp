#include "BH_Move.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/BH_MoveDefinition.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"

namespace game {

void BH_Move::MoveTile(Match3BoardPiece& dest) {
    auto* from = tile->BoardPiece();
    portal = from->portalToBoardPiece.Get() == &dest ? Portal::Ahead : Portal::None;
    if (portal == Portal::Ahead) dest.portalFromBoardPiece = from;    // several entrances may share an exit
    Move::MoveTile(dest);
}

void BH_Move::MoveToDestination() {
    if (portal == Portal::Ahead) EnterPortal();
    if (portal == Portal::Entering) return;
    if (portal == Portal::Behind) LeavePortal();
    Move::MoveToDestination();
}

void BH_Move::EnterPortal() {
    portal = Portal::Entering;
    OnTileInPortal.Raise(moveDefinition->portalEnterDuration);
    auto entrance = tile->BoardPiece()->portalFromBoardPiece->LocalPosition();
    MoveLocal(tile->Host(), entrance - Vector3{0, moveDefinition->portalEnterOffset, 0},
              moveDefinition->portalEnterDuration)
        .Ease(Ease::Linear)
        .Target(*this)
        .OnComplete([this] { portal = Portal::Behind; });
}

void BH_Move::LeavePortal() {
    portal = Portal::None;
    tile->LocalPosition(tile->BoardPiece()->LocalPosition() + Vector3{0, moveDefinition->portalExitOffset, 0});
    MoveVel = FallCurveTime = 0;
    OnTileOutPortal.Raise(moveDefinition->portalEnterDuration);
}

void BH_Move::TileStoppedMoving() {
    if (moveDefinition->bounce) ApplyTileBounceEffect();
    PostSound("TileFall");
    Move::TileStoppedMoving();
}

void BH_Move::ApplyTileBounceEffect() {
    if (!tile->view || bouncing.IsRunning()) return;
    tile->view->ComeToRest();
    auto& shown = tile->view->Host();
    JumpLocal(shown, shown.LocalPosition(), moveDefinition->fallBouncePower, 1, moveDefinition->fallBounceStiffness);
    bouncing = PunchScale(shown, moveDefinition->punchScale, 0.5, 1);
}

}    // namespace game
