#include "BH_BoardAnimations.h"

#include "app/popups/PopUpManager.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/matches/MatchRuleComboBase.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

BH_BoardAnimations* BH_BoardAnimations::OfLevel() {
    return Match3BoardGameLogic::IsInstanceValid() ? Match3BoardGameLogic::Instance()->Host().Find<BH_BoardAnimations>()
                                                   : nullptr;
}

void BH_BoardAnimations::OnCreate() {
    Keep(MatchRuleComboBase::OnMatchComboAttached.Subscribe([this](DefaultTile& tile) { GreetSpecial(tile); }));
    Keep(BoardShuffleController::OnBoardShuffleDetected.Subscribe(this, &BH_BoardAnimations::ShowReshuffling));
}

// ---- Specials

void BH_BoardAnimations::CombineTilesForComboInPiece(const TileList& tiles, Match3BoardPiece& dstBoardPiece) {
    onCombineTilesForComboStarted.Raise(tiles, dstBoardPiece);
    for (auto& tile : tiles)
        if (tile && tile->BoardPiece() && tile->BoardPiece()->allowTileDestroy) FlyInto(*tile, dstBoardPiece);
    if (SceneObject* burst = comboSpawnFX) Copy(*burst, dstBoardPiece.Host().Position());
}

void BH_BoardAnimations::GreetSpecial(const DefaultTile& tile) const {
    if (!tile.view) return;
    if (tile.view->animator) tile.view->animator->SetTrigger("comboTileSpawn");
    PunchScale(tile.view->Host(), {spawnPunch, spawnPunch, 0}, spawnPunchDuration, 2, 0.5f);
}

// A cell has one light, however many specials reach it. The light shakes with the board.
void BH_BoardAnimations::IlluminateBackground(const Match3BoardPiece* piece) const {
    SceneObject* light = bgBoardPiece;
    if (!light || !piece || piece->IsEmpty()) return;
    auto& cell = piece->Host();
    if (auto* earlier = cell.FindChild(light->name)) earlier->DestroyNow();
    Copy(*light, cell.Position(), &cell).name = light->name;
}

// ---- Reshuffles

void BH_BoardAnimations::ShowReshuffling() {
    auto popups = reshufflingPopup ? nullptr : PopUpManager::Instance();
    if (!popups) return;
    auto& popup = popups->PreloadPopUp<BasePopup>(PopUpType::ReshufflingPopup);
    popup.Initialize();
    popup.soundEventOnReady = "TileShuffle";
    popups->Show(PopUpType::ReshufflingPopup, false);
    reshufflingPopup = &popup;
    closing = popup.OnPopupClosed.Subscribe([this] {
        reshufflingPopup = nullptr;
        closing.Disconnect();
    });
}

}    // namespace game
