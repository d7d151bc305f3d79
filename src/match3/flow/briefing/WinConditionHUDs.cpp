#include "WinConditionHUDs.h"

#include "engine/ui/Image.h"
#include "match3/board/setup/TileImageSet.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"

namespace game {

void RemoveTileWinConditionHUD::Initialize() {
    auto& goal = dynamic_cast<BH_RemoveTileWinCondition&>(*winCondition);
    tileType = goal.TileType;
    tileColor = goal.TileColor;
    auto* entry = tileImageSet->GetTileImage(tileType, tileColor);
    if (!entry) entry = tileImageSet->GetTileImage(tileType, TileColorType::None);
    if (entry) icon->sprite = entry->image;
    Refresh(false);
}

int RemoveTileWinConditionHUD::Missing() const {
    return dynamic_cast<BH_RemoveTileWinCondition&>(*winCondition).GetRemainingTiles();
}

int ChainedTileWinConditionHUD::Missing() const {
    return dynamic_cast<BH_ChainedTileWinCondition&>(*winCondition).GetRemainingTiles();
}

int LampTileWinConditionHUD::Missing() const {
    return dynamic_cast<BH_LampTileWinCondition&>(*winCondition).GetRemainingTiles();
}

void RemoveBorderLayerWinConditionHUD::Initialize() {
    if (winCondition->Host().name == "Buried") icon->sprite = tileImageSet->buriedImage;
    AbstractWinConditionHUD::Initialize();
}

int RemoveBorderLayerWinConditionHUD::Missing() const {
    return dynamic_cast<BH_RemoveBorderLayerCondition&>(*winCondition).GetRemaining();
}

}    // namespace game
