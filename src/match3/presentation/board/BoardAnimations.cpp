#include "BoardAnimations.h"

#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"

namespace game {

static bool IsFree(const Match3BoardPiece& piece) {
    return !piece.owner && !(piece.Tile() && piece.Tile()->isBeingDestroyed);
}

std::function<void()> BoardAnimations::Hold(Match3BoardPiece& src, Match3BoardPiece& dst, TileList moving) {
    for (auto& tile : moving)
        if (tile) tile->IsMoving(true);
    src.Lock();
    dst.Lock();
    return [moving = std::move(moving), src = Ref(&src), dst = Ref(&dst)] {
        for (auto& tile : moving)
            if (tile) tile->IsMoving(false);
        if (src) src->Unlock();
        if (dst) dst->Unlock();
    };
}

void BoardAnimations::SwitchTilesFromSuccess(Match3BoardPiece& src, Match3BoardPiece& dst, bool isUserFired,
                                             float switchSpeedCoefficient, SwitchEnd onTilesSwitchEnds) {
    userFired = isUserFired;
    onSwitchAnimationStartedWithParams.Raise(src.Tile(), dst.Tile(), isUserFired);
    double length = switchAnimationDuration * switchSpeedCoefficient;
    Sequence moves;
    moves.Wait(length);
    for (auto* piece : {&src, &dst})
        if (piece->Tile() && IsFree(*piece))
            moves.Insert(0, MoveLocal(piece->Tile()->Host(), piece->LocalPosition(), length).Ease(switchTilesEasetype));
    moves.Target(*this).OnComplete([this, giveBack = Hold(src, dst, {src.Tile(), dst.Tile()}), src = Ref(&src),
                                    dst = Ref(&dst), end = std::move(onTilesSwitchEnds)] {
        giveBack();
        if (end && src && dst) end(*src, *dst, userFired);
    });
}

void BoardAnimations::SwitchTilesFromFailure(Match3BoardPiece& src, Match3BoardPiece& dst, bool isUserFired,
                                             SwitchEnd onTilesSwitchEnds) {
    userFired = isUserFired;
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
    moves.Target(*this).OnComplete([this, giveBack = Hold(src, dst, {src.Tile(), dst.Tile()}), src = Ref(&src),
                                    dst = Ref(&dst), end = std::move(onTilesSwitchEnds)] {
        giveBack();
        if (end && src && dst) end(*src, *dst, userFired);
    });
}

void BoardAnimations::CombineTiles(Match3BoardPiece& src, Match3BoardPiece& dst, bool isUserFired) {
    userFired = isUserFired;
    onCombineTilesForComboStarted.Raise({src.Tile(), dst.Tile()}, dst);
    Sequence moves;
    moves.Wait(combineAnimationDuration);
    if (src.Tile() && dst.Tile() && IsFree(src) && IsFree(dst))
        moves.Insert(0, MoveLocal(src.Tile()->Host(), dst.Tile()->LocalPosition(), combineAnimationDuration)
                            .Ease(combineTilesEasetype));
    moves.Target(*this).OnComplete([this, giveBack = Hold(src, dst, {src.Tile()}), src = Ref(&src), dst = Ref(&dst)] {
        giveBack();
        if (src && dst) OnCombineAnimationEnds.Raise(*src, *dst, userFired);
    });
}

void BoardAnimations::CombineTilesForComboInPiece(const TileList& tiles, Match3BoardPiece& dstBoardPiece) {
    onCombineTilesForComboStarted.Raise(tiles, dstBoardPiece);
    for (auto& tile : tiles) {
        if (!tile) continue;
        tile->isTileCombining = tile->BoardPiece() && tile->BoardPiece()->allowTileDestroy;
        if (!tile->isTileCombining) continue;
        tile->IsMoveEnabled(false);
        auto& flying = tile->view ? tile->view->Host() : tile->Host();
        KillTweensOf(flying);
        engine::Move(flying, dstBoardPiece.Host().Position(), combineAnimationDuration)
            .Ease(combineTilesForComboEasetype)
            .OnComplete([tile] {
                if (tile) tile->isTileCombining = false;
            });
    }
}

}    // namespace game
