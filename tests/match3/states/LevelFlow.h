#pragma once

#include "services/economy/InGameRetriesManagerService.h"
#include "tests/match3/states/Columns.h"
#include "tests/match3/states/PlayedScene.h"

namespace game {

// The level scene, mostly with a board of Columns.
struct LevelFlowTest : PlayedScene {
    void Clear(int column) {
        Drag(0, 2 * column, TileMoveDirection::Down);
        Settle();
    }
    void LoseWithOneMove(int level) {
        Begin(level, Columns(1).Text());
        Clear(1);
        DeclineContinue();
    }
    void Restart() {
        Tap("settings");
        Answer(PopUpType::Settings, "RestartKeyId");
    }

    static int Retries() { return Service<InGameRetriesManagerService>().GetLevelRetriesInTotal().nRetries; }
    static std::vector<std::string> Ends() { return Reported("level_end", "success"); }
    static std::vector<std::string> Spent() { return Reported("spend_virtual_currency", "item_name"); }
    static int CountTiles(TileType type) {
        return static_cast<int>(std::ranges::count_if(Logic().CurrentBoardData->GetAllPieces(true), [&](auto* piece) {
            return piece->Tile() && piece->Tile()->TileType == type;
        }));
    }
};

}    // namespace game
