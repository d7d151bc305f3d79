#include "BoardAnimations.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"

namespace game {

static bool IsFree(const Match3BoardPiece& piece) {
    return !piece.owner && !(piece.Tile() && piece.Tile()->isBeingDestroyed);
}

void BoardAnimations::Play(Sequence& moves, Match3BoardPiece& src, Match3BoardPiece& dst, TileList moving,
                           bool isUserFired, SwitchEnd end) {
    for (auto& tile : moving)
        if (tile) tile->IsMoving(true);
    src.Lock();
    dst.Lock();
    moves.Target(*this).OnComplete(
        [moving = std::move(moving), src = Ref(&src), dst = Ref(&dst), isUserFired, end = std::move(end)] {
            for (auto& tile : moving)
                if (tile) tile->IsMoving(false);
            if (src) src->Unlock();
            if (dst) dst->Unlock();
            if (end && src && dst) end(*src, *dst, isUserFired);
        });
}

void BoardAnimations::SwitchTilesFromSuccess(Match3BoardPiece& src, Match3BoardPiece& dst, bool isUserFired,
                                             float switchSpeedCoefficient, SwitchEnd onTilesSwitchEnds) {
    onSwitchAnimationStartedWithParams.Raise(src.Tile(), dst.Tile(), isUserFired);
    double length = switchAnimationDuration * switchSpeedCoefficient;
    Sequence moves;
    moves.Wait(length);
    for (auto* piece : {&src, &dst})
        if (piece->Tile() && IsFree(*piece))
            moves.Insert(0, MoveLocal(piece->Tile()->Host(), piece->LocalPosition(), length).Ease(switchTilesEasetype));
    Play(moves, src, dst, {src.Tile(), dst.Tile()}, isUserFired, std::move(onTilesSwitchEnds));
}

void BoardAnimations::SwitchTilesFromFailure(Match3BoardPiece& src, Match3BoardPiece& dst, bool isUserFired,
                                             SwitchEnd onTilesSwitchEnds) {
    onSwitchAnimationStartedWithParams.Raise(src.Tile(), dst.Tile(), isUserFired);
    double half = switchAnimationDuration;
    Sequence moves;
    moves.Wait(2 * half);
    auto goThereAndBack = [&](DefaultTile* tile, Vector3 there, Vector3 back) {
        if (!tile) return;
        moves.Insert(0, MoveLocal(tile->Host(), there, half).Ease(switchTilesEasetype));
        moves.Insert(half, MoveLocal(tile->Host(), back, half).Ease(switchTilesEasetype));
    };
    goThereAndBack(src.Tile(), src.LocalPosition(), dst.LocalPosition());
    goThereAndBack(dst.Tile(), dst.LocalPosition(), src.LocalPosition());
    moves.Insert(0, DelayedCall(half, [] { PostSound("TileSwitchBack"); }));
    Play(moves, src, dst, {src.Tile(), dst.Tile()}, isUserFired, std::move(onTilesSwitchEnds));
}

void BoardAnimations::CombineTiles(Match3BoardPiece& src, Match3BoardPiece& dst, bool isUserFired,
                                   SwitchEnd onCombineAnimationEnds) {
    onSwitchAnimationStartedWithParams.Raise(src.Tile(), dst.Tile(), isUserFired);
    onCombineTilesForComboStarted.Raise({src.Tile(), dst.Tile()}, dst);
    Sequence moves;
    moves.Wait(combineAnimationDuration);
    if (src.Tile() && dst.Tile() && IsFree(src) && IsFree(dst))
        moves.Insert(0, MoveLocal(src.Tile()->Host(), dst.Tile()->LocalPosition(), combineAnimationDuration)
                            .Ease(combineTilesEasetype));
    Play(moves, src, dst, {src.Tile()}, isUserFired, std::move(onCombineAnimationEnds));
}

void BoardAnimations::CombineTilesForComboInPiece(const TileList& tiles, Match3BoardPiece& dstBoardPiece) {
    onCombineTilesForComboStarted.Raise(tiles, dstBoardPiece);
    for (auto& tile : tiles) {
        if (!tile) continue;
        if (tile->BoardPiece() && tile->BoardPiece()->allowTileDestroy) FlyInto(*tile, dstBoardPiece);
        else tile->isTileCombining = false;
    }
}

void BoardAnimations::FlyInto(DefaultTile& tile, const Match3BoardPiece& dstBoardPiece) {
    tile.isTileCombining = true;
    tile.IsMoveEnabled(false);
    auto& flying = tile.view ? tile.view->Host() : tile.Host();
    KillTweensOf(flying);
    engine::Move(flying, dstBoardPiece.Host().Position(), combineAnimationDuration).Ease(combineTilesForComboEasetype);
}

}    // namespace game
