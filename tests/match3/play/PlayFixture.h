#pragma once

#include "content/board/MatchRules.h"
#include "match3/board/play/MoveController.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "tests/match3/BoardFixture.h"

namespace game {

// A level that can be played: tiles fall, and 20 moves are left.
struct PlayFixture : BoardFixture {
    PlayFixture() {
        auto& controllers = *ControllerManager::Instance();
        controllers.controllers = {&game.Add<MoveController>()};
        controllers.LoadControllers();
        limit.MovesLeft = 20;
        logic->LevelBoardData->globalLoseCondition = &limit;
        auto spendMove = [this] { logic->CountNewMovementService(); };
        connections += service.OnCountNewMovement.Subscribe(spendMove);
        connections += service.OnCurrentLoseCondition.Subscribe(spendMove);
    }

    // From now on matches go.
    void AddFinder() { AddMatchesFinder(game); }

    void RunFrames(int count) { process.RunFrames(count, 1 / 60.0); }

    // Fills the cells of the top row as soon as they are empty.
    void RefillTopRow() {
        for (int column = 0; column < logic->CurrentBoardData->numColumns; ++column) {
            Piece(0, column).IsTileSpawner(true);
            connections += Piece(0, column).OnTileChanged.Subscribe([](Match3BoardPiece& piece, DefaultTile* tile) {
                if (tile || piece.IsLocked()) return;
                using enum TileColorType;
                auto color = The<Random>().OneOf(std::array{Red, Green, Blue, Yellow});
                auto* made = piece.BoardRenderer->SpawnSpecificTile(TileType::NORMAL, color);
                made->LocalPosition(piece.LocalPosition() + Vector3{0, 1.1f, 0});
                piece.BoardRenderer->AttachTileToBoardAt(piece, made, false, false, false);
                made->IsJustSpawned = true;
                made->movement->RaiseOnStartMove();
            });
        }
    }

    // What holds for every board at rest.
    void ExpectSound() {
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false)) {
            auto* tile = piece->Tile();
            if (!tile) continue;
            EXPECT_EQ(tile->BoardPiece(), piece) << Text();
            EXPECT_EQ(tile->LocalPosition(), piece->LocalPosition()) << piece->Host().name << " of " << Text();
            EXPECT_TRUE(tile->ActiveForMatch()) << piece->Host().name << " of " << Text();
        }
        EXPECT_EQ(StabilityChecker::Instance()->UnstableLock(), 0);
    }

    TileMovementService& service = *logic->TileMovementService;
    MoveLoseCondition& limit = game.Add<MoveLoseCondition>();
    Connections connections;
};

}    // namespace game
