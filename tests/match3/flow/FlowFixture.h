#pragma once

#include "content/board/MatchRules.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "tests/match3/BoardFixture.h"

namespace game {

// A whole level, from its start on. A test places its boards with their goals and limits first.
struct FlowFixture : BoardFixture {
    FlowFixture() {
        game.Add<MatchesUndoer>();
        AddMatchesFinder(game);
        ControllerManager::Instance()->controllers = {&game.Add<MoveController>()};
        logic->boardVisualContainer = &game;
        logic->LevelBoardData->Host().Parent(&game);    // where the loader finds it
        Tell("change", Match3BoardGameLogic::OnChangeBoard);
        Tell("show", Match3BoardGameLogic::OnShowBoard);
        Tell("start", Match3BoardGameLogic::OnStartGame);
        Tell("board", Match3BoardGameLogic::OnStartBoard);
        Tell("initialized", Match3BoardGameLogic::OnInitialized);
        Tell("restart", Match3BoardGameLogic::OnRestartGame);
        Tell("goal", logic->OnWinBoard);
        Tell("win pending", logic->OnWinPending);
        Tell("won", logic->OnWinFinished);
        Tell("loss pending", logic->OnLosePending);
        Tell("lost", logic->OnLoseFinished);
    }

    template<class... Args> void Tell(std::string what, Event<Args...>& event) {
        events += event.Subscribe([this, what](Args...) { told.push_back(what); });
    }

    template<class Limit = MoveLoseCondition> Limit& AddLimit(BoardData& board) {
        return board.Host().AddChild("Limit").Add<Limit>();
    }
    MoveLoseCondition& AddMoves(BoardData& board, float moves) {
        auto& limit = AddLimit(board);
        limit.MaxMoves = moves;
        return limit;
    }

    BH_RemoveTileWinCondition& AddRedGoal(SceneObject& parent, int count) {
        auto& goal = parent.AddChild("Goal").Add<BH_RemoveTileWinCondition>();
        goal.CheckTileColor = true;
        goal.TileColor = TileColorType::Red;
        goal.MinTiles = count;
        return goal;
    }

    void Start() {
        for (auto& board : logic->LevelBoardData->BoardDatas())
            board->Host().Active(true);    // as they come from files
        logic->Init();
        logic->SetLevelLoader(game.Add<LevelLoader>());
        logic->LoadLevel();
        logic->ShowHideBoard(true);
        logic->StartGame(0);
    }

    void Swap(int row, int column, TileMoveDirection direction) {
        logic->TileMovementService->TryToMoveTileFromInput(&Tile(row, column), direction);
    }

    // What has been told since the last call.
    std::vector<std::string> Told() { return std::exchange(told, {}); }

private:
    std::vector<std::string> told;
    Connections events;
};

}    // namespace game
