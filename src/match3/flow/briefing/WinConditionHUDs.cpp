#include "WinConditionHUDs.h"

#include "engine/ui/Image.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/LayeredBoardPiece.h"
#include "match3/board/setup/TileImageSet.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"

namespace game {

// ---- Tiles

void RemoveTileWinConditionHUD::Initialize() {
    auto& goal = dynamic_cast<BH_RemoveTileWinCondition&>(*winCondition);
    tileType = goal.TileType;
    tileColor = goal.TileColor;
    auto* entry = tileImageSet->GetTileImage(tileType, tileColor);
    if (!entry) entry = tileImageSet->GetTileImage(tileType, TileColorType::None);
    if (entry) icon->sprite = entry->image;
    if (tileType == TileType::EXPANSIVE_TILE && goal.IsWorking()) goal.Check();    // which counts the ground in play
    Refresh(false);
}

void RemoveTileWinConditionHUD::OnEnable() {
    AbstractWinConditionHUD::OnEnable();
    changes += BH_TileExpansionController::OnExpansion.Subscribe([this](TileType type, TileColorType color) {
        if (type == tileType && color == tileColor && IsBehind()) OnTileArrived();
    });
}

int RemoveTileWinConditionHUD::Missing() const {
    return dynamic_cast<BH_RemoveTileWinCondition&>(*winCondition).GetRemainingTiles();
}

// ---- Chains and lamps

void ImmediateWinConditionHUD::OnEnable() {
    AbstractWinConditionHUD::OnEnable();
    changes += AbstractWinCondition::OnConditionUpdated.Subscribe([this](AbstractWinCondition&) {
        if (IsBehind()) CountDown(true, true);
    });
}

int ChainedTileWinConditionHUD::Missing() const {
    return dynamic_cast<BH_ChainedTileWinCondition&>(*winCondition).GetRemainingTiles();
}

int LampTileWinConditionHUD::Missing() const {
    return dynamic_cast<BH_LampTileWinCondition&>(*winCondition).GetRemainingTiles();
}

// ---- Layers of the ground

void RemoveBorderLayerWinConditionHUD::Initialize() {
    if (winCondition->Host().name == "Buried") icon->sprite = tileImageSet->buriedImage;
    AbstractWinConditionHUD::Initialize();
}

void RemoveBorderLayerWinConditionHUD::OnEnable() {
    AbstractWinConditionHUD::OnEnable();
    changes += LayeredBoardPiece::OnBoardPieceLayerDestroyed.Subscribe([this](LayeredBoardPiece&, int health) {
        if (health == 1) CountDown(true, false);
    });
}

int RemoveBorderLayerWinConditionHUD::Missing() const {
    return dynamic_cast<BH_RemoveBorderLayerCondition&>(*winCondition).GetRemaining();
}

}    // namespace game
