#pragma once

#include "engine/scene/Templates.h"
#include "match3/board/BH_Match3BoardPiece.h"
#include "match3/board/BoardData.h"
#include "match3/board/BoardPiecesBoardController.h"
#include "match3/board/LayeredBoardPiece.h"
#include "match3/board/play/BH_Move.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/board/tiles/BH_DefaultTile.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/goals/RescueLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"

namespace game {

// What levels are made of, without its art: templates under the names by which level files call them, in the default
// sets.
class LevelContent {
public:
    LevelContent() {
        auto& board = AddTemplate<BoardData>("Board");
        board.Add<Match3BoardRenderer>();
        board.Add<BoardDataProvider>();
        board.Add<ProbabilisticBoardController>();
        defaults.defaultBoardTemplate = Template("Board");

        Fill(defaults.defaultBoardPieceSetId, "cells",
             {&AddTemplate<BH_Match3BoardPiece>("Cell"), &AddTemplate<LayeredBoardPiece>("Grass")});
        Fill(defaults.defaultTileSetId, "tiles", Tiles());
        Fill(defaults.defaultBlockerSetId, "walls", {&AddTemplate<BlockerView>("Fence")});
        Fill(defaults.defaultBorderSetId, "borders", {});
        Fill(defaults.defaultWinConditionSetId, "goals",
             {&AddTemplate<BH_RemoveTileWinCondition>("BH_RemoveTileWinCondition"),
              &AddTemplate<BH_LampTileWinCondition>("BH_LampTileWinCondition"),
              &AddTemplate<BH_RemoveBorderLayerCondition>("BH_RemoveBorderLayerWinCondition"),
              &AddTemplate<CombinedWinCondition>("CombinedWinCondition")});
        Fill(defaults.defaultLoseConditionSetId, "limits",
             {&AddTemplate<MoveLoseCondition>("MoveLoseCondition"),
              &AddTemplate<TimeLoseCondition>("TimeLoseCondition"),
              &AddTemplate<RescueLoseCondition>("RescueLoseCondition")});

        AddTemplate<AbstractBoardController>("Controllers/Rain");
        AddTemplate<BoardPiecesBoardController>("Controllers/BoardPiecesBoardController");
    }

    Match3DataLoaderService& defaults =
        The<DataAssets>().Add(std::make_unique<Match3DataLoaderService>(), "services/match3-data-loader.json");

private:
    template<class T> SceneObject& AddTemplate(const std::string& path) {
        The<Templates>().Register(path, [](SceneObject& root) { root.Add<T>(); });
        return *The<Templates>().Find(path);
    }

    template<class Set> void Fill(Set*& set, const std::string& name, const std::vector<SceneObject*>& prefabs) {
        set = &The<DataAssets>().Add(std::make_unique<Set>(), name + ".json");
        for (auto* prefab : prefabs) set->prefabs.emplace_back(prefab->name);
    }

    template<class T> SceneObject* AddTile(const std::string& name, TileType type, TileColorType color) {
        auto& object = AddTemplate<T>(name);
        object.template Add<BH_Move>();
        auto& tile = object.template Need<T>();
        tile.TileType = type;
        tile.color = color;
        return &object;
    }

    std::vector<SceneObject*> Tiles() {
        std::vector<SceneObject*> tiles;
        for (auto color : {TileColorType::Blue, TileColorType::Yellow, TileColorType::Red, TileColorType::Green})
            tiles.push_back(AddTile<BH_DefaultTile>("NORMAL_" + std::string(NameOf(color)), TileType::NORMAL, color));
        for (auto type : {TileType::SPECIAL_BOMB, TileType::SPECIAL_ROW, TileType::SPECIAL_COLUMN,
                          TileType::SPECIAL_BOMB_COLOR, TileType::SPECIAL_AIRPLANE})
            tiles.push_back(AddTile<DestructibleComboTile>(std::string(NameOf(type)), type, TileColorType::None));
        return tiles;
    }
};

}    // namespace game
