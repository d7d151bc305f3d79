#pragma once

#include "match3/flow/goals/AbstractWinCondition.h"

namespace game {

// A number of tiles of one kind and, if asked for, of one colour.
class DestroyTileWinCondition : public AbstractWinCondition {
public:
    float CalculateObjectiveProgress() override {
        return MinTiles == 0 ? 0 : static_cast<float>(CurrentTiles) / static_cast<float>(MinTiles);
    }
    bool Check() override { return isCompleted = CurrentTiles >= MinTiles; }
    int GetObjectivesLeft() override { return MinTiles - CurrentTiles; }
    int GetTileColorGroup() override { return TileGroup; }
    bool ContainsTileOf(game::TileType type, TileColorType color, AbstractWinCondition** counting = nullptr) override {
        if (counting) *counting = this;
        return (!CheckTileType || type == TileType) && (!CheckTileColor || color == TileColor);
    }

    game::TileType TileType = game::TileType::NORMAL;
    TileColorType TileColor = TileColorType::None;
    int TileGroup = -1;    // of colours
    int MinTiles = 10;
    bool CheckTileColor = false;
    bool CheckTileType = true;
    int CurrentTiles = 0;
};

// The game's goal of that kind.
class BH_RemoveTileWinCondition : public DestroyTileWinCondition {};

}    // namespace game
