#include "tests/match3/BoardFixture.h"

#include "match3/board/View.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/camera/CameraSize.h"

namespace game {

using TileTest = BoardFixture;

TEST_F(TileTest, TakesPartInMatchesOnlyWhileNothingIsAtWorkOnIt) {
    Show("R");
    auto& red = Tile(0, 0);
    for (auto [name, flag] : {std::pair{"switching", &red.isTileSwitching},
                              {"combining", &red.isTileCombining},
                              {"moving", &red.movement->IsMoving},
                              {"falling", &red.movement->isFalling},
                              {"destroyed", &red.isBeingDestroyed}}) {
        *flag = true;
        EXPECT_FALSE(red.CanBeMatched()) << name;
        red.Lock();
        red.Unlock();    // frees it from the lock, not from the rest
        EXPECT_FALSE(red.CanBeMatched()) << name;
        *flag = false;
        EXPECT_TRUE(red.CanBeMatched()) << name;
    }
    red.canBeMatched = false;
    EXPECT_FALSE(red.CanBeMatched());
}

TEST_F(TileTest, APlainTileDiesOfOneHit) {
    AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).health = 3;
    AddTile<BH_DefaultTile>('e', TileType::EXPANSIVE_TILE).health = 3;
    Show("Re");
    EXPECT_EQ(Tile(0, 0).health, 1);
    EXPECT_EQ(Tile(0, 1).health, 3);
}

TEST_F(TileTest, TellsOfItsCellAroundAChange) {
    Show("R.");
    auto& red = Tile(0, 0);
    std::vector<Match3BoardPiece*> cells;
    auto note = [&](DefaultTile& tile) { cells.push_back(tile.BoardPiece()); };
    auto before = red.OnBoardPieceWillChange.Subscribe(note), after = red.OnBoardPieceChanged.Subscribe(note);
    red.BoardPiece(&Piece(0, 0));
    EXPECT_TRUE(cells.empty());
    Piece(0, 0).MoveTileTo(Piece(0, 1));
    EXPECT_THAT(cells, testing::ElementsAre(&Piece(0, 0), &Piece(0, 1)));
}

TEST_F(TileTest, TheLevelDecidesWhatThePlayerMayMove) {
    Show("RG");
    auto& red = Tile(0, 0);
    EXPECT_TRUE(red.CanMoveAt(&Piece(0, 1)));
    EXPECT_FALSE(red.CanMoveAt(nullptr));
    Piece(0, 1).Retain(logic);
    EXPECT_FALSE(red.CanMoveAt(&Piece(0, 1)));

    red.Enabled(false);
    EXPECT_FALSE(red.CanBeMovedByUser());
    auto& shuffle = game.Add<BoardShuffleController>();
    ControllerManager::Instance()->controllers.emplace_back(&shuffle);
    shuffle.IsBoardReshuffling = true;
    EXPECT_TRUE(red.CanBeMovedByUser());
}

TEST_F(TileTest, NearbyMatchesMayHaveToBeOfItsColour) {
    Show("RRG");
    auto &red = Tile(0, 0), &otherRed = Tile(0, 1), &green = Tile(0, 2);
    red.NearbyMatchDetected({&otherRed});
    EXPECT_FALSE(red.isBeingDestroyed);
    red.isDestructibleWithNearbyMatches = red.checkColorOnNearbyMatches = true;
    red.NearbyMatchDetected({});
    red.NearbyMatchDetected({&green, &otherRed});
    EXPECT_FALSE(red.isBeingDestroyed);
    red.NearbyMatchDetected({&otherRed, &green});
    EXPECT_TRUE(red.isBeingDestroyed);
}

TEST_F(TileTest, ATileThatGoesLeavesItsSuccessorInTheCell) {
    auto& board = Show("R");
    auto& red = Tile(0, 0);
    auto* green = board.BoardRenderer()->SpawnSpecificTile(TileType::NORMAL, TileColorType::Green);
    auto connection = Match3BoardElement::OnStartElementDestroy.Subscribe(
        [&](Match3BoardElement&) { board.BoardRenderer()->AttachTileToBoardAt(Piece(0, 0), green); });
    red.DestroyTile(&red);
    RunUntilSettled();
    EXPECT_EQ(Text(), "G");
}

TEST_F(TileTest, IsHiddenFarBelowTheRowsInPlay) {
    AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).Host().AddChild("view").Add<View>();
    auto& board = Show("R/R/R/R/R/R/R/R/R/R");
    board.NumVisibleRows = 6;
    auto lowestShown = [&] {
        int row = 9;
        while (!Tile(row, 0).view->Host().IsActive()) --row;
        return row;
    };
    board.BottomRow(5);
    EXPECT_EQ(lowestShown(), 6);
    CameraSize::OnFinishCameraScroll.Raise();
    EXPECT_EQ(lowestShown(), 7);
}

}    // namespace game
