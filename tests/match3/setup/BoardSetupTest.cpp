#include "data/BaseSet.h"
#include "engine/base/Strings.h"
#include "engine/scene/Templates.h"
#include "match3/board/setup/BoardConfiguration.h"
#include "match3/board/setup/PieceSpawn.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

class Goal : public AbstractWinCondition {
public:
    Goal() = default;
    Goal(int group, std::vector<TileColorType> colors) : group(group), colors(std::move(colors)) {}
    float CalculateObjectiveProgress() override { return 0; }
    bool Check() override { return false; }
    bool ContainsTileOf(TileType type, TileColorType, AbstractWinCondition**) override {
        return type == TileType::DROPPER;
    }
    std::vector<TileColorType> GetWinConditionColors() override { return colors; }
    int GetTileColorGroup() override { return group; }

    int group = -1;
    std::vector<TileColorType> colors;
};

class BoardSetup : public BoardFixture {
protected:
    Match3BoardRenderer& Renderer() { return *logic->CurrentBoardData->BoardRenderer(); }
    static Match3BoardRenderer& RendererOf(BoardData& board) { return board.Host().Need<Match3BoardRenderer>(); }
};

TEST_F(BoardSetup, CellsLieInAGrid) {
    BoardConfiguration layout;
    struct Case {
        bool is3DMode;
        BoardConfiguration* layout;
        Vector3 place;    // of the cell in row 2, column 3
    };
    for (auto& [is3DMode, configuration, place] :
         {Case{false, nullptr, {3.024f, -2.016f, 0.2f}}, Case{true, nullptr, {3.024f, -2.016f, 0}},
          Case{true, &layout, {3, -1, 0.2f}}}) {
        auto& board = AddBoard("RGRG / GRGR / RGRB");
        auto& renderer = RendererOf(board);
        renderer.horizontalTileDistance = renderer.verticalTileDistance = 1.008f;
        renderer.is3DMode = is3DMode;
        renderer.boardConfiguration = configuration;
        renderer.useDefaultConfiguration = true;
        Play(board);
        EXPECT_EQ(Piece(2, 3).LocalPosition(), place);
        EXPECT_EQ(Tile(2, 3).LocalPosition(), place);
    }
}

TEST_F(BoardSetup, TheRuleOfACellGoesBeforeTheTileThatItBrings) {
    auto bringsTile = [](Match3BoardPiece& piece) {
        auto& tile = piece.Host().AddChild("Own").Add<BH_DefaultTile>();
        tile.color = TileColorType::Pink;
        piece.TileRef(&tile);
    };
    AddCell('a', 'R', bringsTile);
    AddCell('b', '.', bringsTile);
    Show("ab");
    EXPECT_EQ(Text(), "RP");
    for (int column : {0, 1}) {
        EXPECT_EQ(Tile(0, column).BoardPiece(), &Piece(0, column));
        EXPECT_TRUE(Tile(0, column).Initialized);
    }
    EXPECT_FALSE(Piece(0, 0).Host().FindChild("Own"));
}

TEST_F(BoardSetup, MalformedCellsAreLeftOut) {
    auto& board = AddBoard("RG / BY");
    for (auto& cell : board.Host().Children())
        if (cell->name == "[0,0] Cell") cell->name = "[7,0] Cell";
        else if (cell->name == "[0,1] Cell") cell->name = "[x,1] Cell";
        else if (cell->name == "[1,0] Cell") cell->name = "[1,1] Cell";
    Play(board);
    EXPECT_TRUE(Logged(LogLevel::Error, "no place on the board for [7,0] Cell"));
    EXPECT_TRUE(Logged(LogLevel::Error, "no part of a board coordinate"));
    EXPECT_TRUE(Logged(LogLevel::Error, "no place on the board for [x,1] Cell"));
    EXPECT_TRUE(Logged(LogLevel::Error, "Two cells have the same place: [1,1] Cell"));
    for (auto* place : {"0, 0", "0, 1", "1, 0"})
        EXPECT_TRUE(Logged(LogLevel::Error, Format("BoardPiece at board pos: {0} is NULL! ", place)));
    EXPECT_EQ(board.GetAllPieces(false).size(), 1u);
    RunUntilSettled();
    EXPECT_EQ(Tile(1, 1).color, TileColorType::Yellow);
}

TEST_F(BoardSetup, GoalsColourTheGroupsOfSpawnRules) {
    auto& board = AddBoard("RG");
    auto& combined = board.Host().AddChild("Combined");
    combined.Add<Goal>();
    combined.AddChild("Part").Add<Goal>(2, std::vector{TileColorType::Blue, TileColorType::Red});
    combined.AddChild("Part").Add<Goal>(3, std::vector<TileColorType>());
    combined.AddChild("Part").Add<Goal>(4, std::vector{TileColorType::None});
    Play(board);
    EXPECT_EQ(board.Provider->tileGroups, (std::map<int, TileColorType>{{2, TileColorType::Blue}}));
}

TEST_F(BoardSetup, WallsStandOnTheirSidesWithOrWithoutATile) {
    The<Templates>().Register("Wall", [](SceneObject& root) { root.Add<BlockerView>(); });
    BaseSet walls;
    walls.prefabs = {Template("Wall")};
    AddCell('w', '.', [](Match3BoardPiece& piece) {
        auto& blocker = piece.Host().Add<Blocker>();
        blocker.blockerRight = blocker.blockerUp = true;
        piece.blocker = &blocker;
    });
    auto& board = AddBoard("Rw");
    board.blockerViewSet = &walls;
    Play(board);

    auto& made = Piece(0, 1).blocker->BlockerView;
    ASSERT_EQ(made.size(), 2u);
    EXPECT_EQ(made[0]->Host().LocalPosition(), Vector3(0.5f, 0, 0));
    EXPECT_EQ(made[1]->Host().LocalPosition(), Vector3(0, 0.5f, 0));
    EXPECT_EQ(made[0]->Host().Parent(), &Piece(0, 1).Host());
    EXPECT_TRUE(Piece(0, 0).blocker == nullptr);
}

// ---- Tiles that come later

TEST_F(BoardSetup, ASpawnedTileTakesTheHealthItIsGivenUnlessItsOwnIsLocked) {
    AddTile<BH_DefaultTile>('x', TileType::COLLECTIBLE).health = 2;
    auto& locked = AddTile<BH_DefaultTile>('y', TileType::DROPPER);
    locked.health = 2;
    locked.LockInitialHealth = true;
    Show("RG");
    auto healthOf = [&](TileType type, int given) {
        return Renderer().SpawnSpecificTile(type, TileColorType::None, nullptr, false, given)->health;
    };
    EXPECT_EQ(healthOf(TileType::COLLECTIBLE, 5), 5);
    EXPECT_EQ(healthOf(TileType::COLLECTIBLE, -1), 2);
    EXPECT_EQ(healthOf(TileType::DROPPER, 5), 2);
}

TEST_F(BoardSetup, ASpawnedTileReplacesTheOneInItsCell) {
    Show("RG");
    Ref old = Piece(0, 1).Tile();
    auto* made = Renderer().SpawnSpecificTileAt({0, 1}, TileType::NORMAL, TileColorType::Blue);
    EXPECT_FALSE(old);
    EXPECT_EQ(Text(), "RB");
    EXPECT_EQ(made->BoardPiece(), &Piece(0, 1));
    EXPECT_EQ(made->LocalPosition(), Piece(0, 1).LocalPosition());
    EXPECT_EQ(BoardCoord::ParseCoordFromString(made->Host().name), BoardCoord(0, 1));

    EXPECT_EQ(Renderer().SpawnSpecificTileAt({0, 1}, TileType::BALLOON, TileColorType::Blue), nullptr);
    Renderer().AttachTileToBoardAt(Piece(0, 1), nullptr);
    EXPECT_TRUE(Logged(LogLevel::Error, "[Match3BoardRenderer] Try to attach null tile"));
    EXPECT_EQ(Piece(0, 1).Tile(), made);
}

TEST_F(BoardSetup, DuringTheSetUpATileIsAttachedQuietly) {
    Show("R.");
    int changes = 0;
    auto connection = Piece(0, 1).OnTileChanged.Subscribe([&](Match3BoardPiece&, DefaultTile*) { ++changes; });
    auto* tile = Renderer().SpawnSpecificTile(TileType::NORMAL, TileColorType::Blue, nullptr, true);
    Renderer().AttachTileToBoardAt(Piece(0, 1), tile, false, true);
    EXPECT_EQ(Piece(0, 1).Tile(), tile);
    EXPECT_EQ(tile->BoardPiece(), nullptr);
    EXPECT_FALSE(tile->Initialized);
    EXPECT_EQ(changes, 0);
    Piece(0, 1).Tile(tile);
}

// ---- Exits of droppers

TEST_F(BoardSetup, DroppersLeaveWhereNothingIsBelow) {
    AddCell('o', 'R', [](auto& piece) { piece.boardPieceType = BoardPieceType::EMPTY; });
    auto& board = AddBoard("RGB / RGo");
    Play(board);
    auto isExit = [&](int row, int column) {
        Piece(row, column).ConfigureSpawn();
        return Piece(row, column).DropperActive;
    };
    EXPECT_FALSE(isExit(1, 0)) << "the goal wants no droppers";
    board.Host().AddChild("Goal").Add<Goal>();
    Piece(1, 1).portalToBoardPiece = &Piece(0, 0);
    EXPECT_TRUE(isExit(1, 0));
    EXPECT_FALSE(isExit(0, 0));
    EXPECT_FALSE(isExit(1, 1)) << "a portal leads on";
    EXPECT_TRUE(isExit(0, 2)) << "the cell below is no playing ground";
    EXPECT_FALSE(isExit(1, 2));
}

}    // namespace
}    // namespace game
