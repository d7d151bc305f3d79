#include "tests/match3/BoardFixture.h"

#include "match3/board/BoardCoordRef.h"

namespace game {

TEST(BoardCoord, IsReadFromTheNamesOfCells) {
    EXPECT_EQ((BoardCoord{3, 4}.FormatName("Cell")), "[3,4] Cell");
    for (auto [text, coord] : {std::pair{"[3,4] Cell", BoardCoord{3, 4}},
                               {"[ 3 , 4 ] Cell", {3, 4}},
                               {"3,4", {3, 4}},
                               {"[1,2,3] Cell", BoardCoord::None()},
                               {"Cell", BoardCoord::None()}})
        EXPECT_EQ(BoardCoord::ParseCoordFromString(text), coord) << text;
    EXPECT_THROW(BoardCoord::ParseCoordFromString("[a,4] Cell"), std::exception);
}

TEST(BoardCoord, Calculates) {
    EXPECT_EQ((BoardCoord{2, 3}.GetHashCode()), 793);
    BoardCoord coord{0, 7};
    coord.OffsetByAndClamp(-1, 1, 7, 7);
    EXPECT_EQ(coord, (BoardCoord{0, 7}));
}

using BoardDataTest = BoardFixture;

TEST_F(BoardDataTest, IsBuiltFromItsCellObjects) {
    auto& board = Show("RGB / R2. / #_W");
    EXPECT_EQ(Text(), "RGB / R2. / #_W");
    EXPECT_EQ(Piece(1, 2).LocalPosition(), (Vector3{2, -1, 0.1f}));
    EXPECT_EQ(Tile(1, 1).LocalPosition(), Piece(1, 1).LocalPosition());
    EXPECT_EQ(Tile(1, 1).BoardPiece(), &Piece(1, 1));
    EXPECT_EQ(board.GetTilesByTileType(TileType::SPECIAL_ROW).size(), 1u);
    EXPECT_EQ(board.ToString(), "R   G   B   \nR             \n          W   \n");
    EXPECT_EQ(BoardCoordRef(1, 1).GetTile(&board), &Tile(1, 1));
    EXPECT_THROW((board[3, 0]), std::out_of_range);
}

TEST_F(BoardDataTest, TheBottomRowStaysOnTheBoard) {
    auto& board = Show("R/R/R/R/R/R/R/R/R/R");
    int changes = 0;
    auto connection = BoardData::OnBottomRowChanged.Subscribe([&] { ++changes; });
    for (auto [value, kept] : {std::pair{20, 9}, {2, 7}, {8, 8}}) {
        board.BottomRow(value);
        EXPECT_EQ(board.BottomRow(), kept) << value;
    }
    board.BottomRow(8);
    EXPECT_EQ(changes, 3);

    EXPECT_FALSE(board.IsValidCoord(9, 0));
    EXPECT_EQ(board.GetAllPieces(true).size(), 9u);
    EXPECT_EQ(board.GetAllPieces(false).size(), 10u);
    int visited = 0;
    board.ApplyActionToRow(9, [&](Match3BoardPiece&) { ++visited; });
    board.ApplyCancellableActionToAll([&](Match3BoardPiece&) { return ++visited < 3; }, true);
    EXPECT_EQ(visited, 3);

    auto& small = Show("R / R");    // fewer rows than are shown at once
    EXPECT_EQ(small.BottomRow(), 1);
    EXPECT_FALSE(small.IsValidCoord(2, 0));
}

TEST_F(BoardDataTest, TilesChangePlacesWithOrWithoutAJump) {
    auto& board = Show("RG");
    auto &red = Tile(0, 0), &green = Tile(0, 1);
    board.SwitchTiles(red, green, false);
    EXPECT_EQ(Text(), "GR");
    EXPECT_EQ(red.BoardPiece(), &Piece(0, 1));
    EXPECT_EQ(red.LocalPosition(), (Vector3{0, 0, 0}));
    board.SwitchTiles(*board[0, 0], *board[0, 1], true);
    EXPECT_EQ(red.LocalPosition(), (Vector3{0, 0, 0}));
    EXPECT_EQ(green.LocalPosition(), (Vector3{1, 0, 0}));
}

TEST_F(BoardDataTest, NoTileStaysInTheIndexWhenItHasGone) {
    auto& board = Show("RG");
    auto& red = Tile(0, 0);
    red.TileType = TileType::BALLOON;
    EXPECT_EQ(board.GetTilesByTileType(TileType::NORMAL).size(), 2u);    // as when it was attached
    board.BoardRenderer()->AttachTileToBoardAt(Piece(0, 0), &red);
    EXPECT_EQ(board.GetTilesByTileType(TileType::NORMAL).size(), 1u);
    red.TileType = TileType::NORMAL;
    red.Host().DestroyNow();
    EXPECT_TRUE(board.GetTilesByTileType(TileType::BALLOON).empty());
    EXPECT_EQ(board.GetTilesByTileType(TileType::NORMAL).size(), 1u);
    Tile(0, 1).wasOnAnyElementDestroyedRaised = true;
    Tile(0, 1).Host().DestroyNow();
    EXPECT_TRUE(board.GetTilesByTileType(TileType::NORMAL).empty());
}

TEST_F(BoardDataTest, ALaterBoardWorksLikeTheFirst) {
    spawnersOnTop = true;
    Show("RG / BY");
    auto& second = Show("RGB / BYR");
    process.RunFrame(0.1);
    EXPECT_EQ(logic->TileSpawners.size(), 3u);
    EXPECT_EQ(second.Spawners().size(), 3u);
    EXPECT_EQ(Piece(0, 0).BoardRenderer.Get(), second.BoardRenderer());
    Tile(1, 1).DestroyTile(&Piece(0, 0));
    RunUntilSettled();
    EXPECT_EQ(Text(), "RGB / B.R");
    EXPECT_EQ(second.GetTilesByTileType(TileType::NORMAL).size(), 5u);
}

}    // namespace game
