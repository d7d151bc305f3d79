#include "DestroyTilePowerUp.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/engine/matches/StabilityChecker.h"

namespace game {

void DestroyTilePowerUp::OnNewBoardPieceSelected(Match3BoardPiece& boardPiece) {
    auto* lamp = dynamic_cast<BH_LampTile*>(boardPiece.Tile());
    // There it would be spent for nothing.
    if (!boardPiece.allowTileDestroy || (lamp && lamp->lampIsLocked)) return Refuse(boardPiece.Tile());
    tileToDestroy = boardPiece.Tile();
    Use(FinishReport());
}

void DestroyTilePowerUp::Execute(Callback finishCallback) {
    DestroySelectedTile(tileToDestroy, *this);
    finishCallback();
}

void DestroyTilePowerUp::DestroySelectedTile(Ref<DefaultTile> tile, Component& source) {
    if (!tile || tile->isBeingDestroyed || tile->isTileCombining) return;
    tile->RaiseEventTileTap();
    if (!tile || tile->isBeingDestroyed) return;    // the tap has set off a special
    tile->Select(false);
    tile->DestroyTile(&source, true, false, nullptr, true);
}

void BH_DestroyTilePowerUp::Execute(Callback finishCallback) {
    PostSound("UiUsePower");
    if (ballEffect && tileToDestroy) {
        auto& thrown = Copy(*ballEffect, tileToDestroy->WorldPosition());
        if (auto* ball = thrown.FindBelow<TennisBallPowerUp>())
            ball->Keep(ball->OnImpact.Subscribe([tile = tileToDestroy, ball] { DestroySelectedTile(tile, *ball); }));
        thrown.Destroy(destroyEffectAfterSecs);
    }
    CallLater(waitBeforeDoPowerUp, [this, finishCallback] {
        Finish();
        finishCallback();
    });
}

void TennisBallPowerUp::OnCreate() {
    lock = std::make_shared<StabilityLock>(*this);
    hold.Take();
}

void TennisBallPowerUp::OnStart() { engine::Move(*ballSrc, ballDst->Position(), travelTime).Ease(easeType); }

void TennisBallPowerUp::Impact() {
    OnImpact.Raise();
    lock = nullptr;
    hold.Release();
}

}    // namespace game
