#include "match3/board/LayeredBoardPiece.h"
#include "match3/board/tiles/BH_ExpansiveTile.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/flow/briefing/BriefingController.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/goals/CountingWinConditions.h"
#include "match3/flow/logic/LevelEndHold.h"
#include "tests/match3/flow/FlowFixture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct GoalTest : FlowFixture {
    template<class Goal> Goal& AddGoal(SceneObject& parent) { return parent.AddChild("Goal").Add<Goal>(); }
    void Start() {
        FlowFixture::Start();
        Run(0.5);
        Told();
    }
    void Destroy(int row, int column) { Tile(row, column).DestroyTile(logic, true); }
};

TEST_F(GoalTest, MetInTheMiddleOfACascadeItReportsOnceAtItsEnd) {
    auto& board = AddBoard("RGRBRG / GRBRGR / RBRGRB / BRGRBR");
    AddMoves(board, 9);
    auto& goal = AddRedGoal(board.Host(), 10);
    Start();
    LevelEndHold hold;
    hold.Take();
    for (int cell = 0; cell < 24; ++cell)
        if (cell % 6 % 2 == cell / 6 % 2) Destroy(cell / 6, cell % 6);
    Run(1);
    EXPECT_THAT(Told(), testing::Not(testing::Contains("goal")));
    hold.Release();
    Run(1);
    EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
    EXPECT_EQ(goal.GetObjectivesLeft(), -2);
    EXPECT_EQ(goal.GetRemainingTiles(), 0);
    EXPECT_FLOAT_EQ(goal.CalculateObjectiveProgress(), 1.2f);
    EXPECT_EQ(goal.GetCurrentStatusString(), "Tiles of Custom Type 10: -2");
}

TEST_F(GoalTest, CountsFromTheEndOfTheBriefingOn) {
    auto& briefing = game.Add<BriefingController>();
    auto& board = AddBoard("RGR / GRG");
    AddMoves(board, 9);
    auto& goal = AddRedGoal(board.Host(), 2);
    Start();
    Destroy(0, 0);
    Run(0.5);
    EXPECT_EQ(goal.CurrentTiles, 0);
    briefing.OnBriefingFinishedHandler();
    Destroy(0, 2);
    Destroy(1, 0);
    Run(0.5);
    EXPECT_EQ(goal.CurrentTiles, 1);
}

TEST_F(GoalTest, PartsOfAGoalReportTogether) {
    AddTile<BH_LampTile>('l', TileType::LAMP_OFF);
    AddTile<BH_LampTile>('L', TileType::LAMP_ON);
    auto& board = AddBoard("RGl / GlG");
    AddMoves(board, 9);
    auto& whole = AddGoal<CombinedWinCondition>(board.Host());
    auto& red = AddRedGoal(whole.Host(), 1);
    auto& lamps = AddGoal<BH_LampTileWinCondition>(whole.Host());
    lamps.MinTiles = 2;
    AddRedGoal(whole.Host(), 99).isOptional = true;
    AddGoal<CombinedWinCondition>(game).InitComponent();    // of some other level, and always met
    Start();
    EXPECT_FLOAT_EQ(whole.CalculateObjectiveProgress(), 1 / 3.0f);
    AbstractWinCondition* counting = nullptr;
    EXPECT_TRUE(whole.ContainsTileOf(TileType::NORMAL, TileColorType::Red, &counting));
    EXPECT_EQ(counting, &red);
    EXPECT_FALSE(whole.ContainsTileOf(TileType::NORMAL, TileColorType::Blue, &counting));
    EXPECT_EQ(counting, nullptr);
    EXPECT_THAT(whole.GetWinConditionColors(), ElementsAre(TileColorType::Red));

    Destroy(0, 2);
    Destroy(0, 2);    // off again
    Destroy(1, 1);
    Destroy(0, 0);
    Run(0.5);
    EXPECT_EQ(lamps.GetRemainingTiles(), 1);
    EXPECT_THAT(Told(), IsEmpty());
    Destroy(0, 2);
    Run(0.5);
    EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
    Destroy(0, 2);
    EXPECT_EQ(lamps.CurrentTiles, 2) << "lamps stay on then";
}

TEST_F(GoalTest, GroundThatSpreadsHasToGoCompletely) {
    AddTile<BH_ExpansiveTile>('e', TileType::EXPANSIVE_TILE);
    auto& board = AddBoard("eGBR / GBRG / RGGe / GBRB");
    AddMoves(board, 9);
    auto& goal = AddGoal<BH_RemoveTileWinCondition>(board.Host());
    goal.TileType = TileType::EXPANSIVE_TILE;
    Start();
    EXPECT_EQ(goal.GetRemainingTiles(), 2);
    EXPECT_FLOAT_EQ(goal.CalculateObjectiveProgress(), 0.5f);
    EXPECT_EQ(goal.GetRandomElementTarget()->boardPosition.Col % 3, 0);
    Destroy(0, 0);
    Run(0.5);
    EXPECT_THAT(Told(), IsEmpty());
    Destroy(2, 3);
    RunUntilSettled();
    Run(0.1);
    EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
}

TEST_F(GoalTest, ChainsAndLayersCountOneByOne) {
    AddTile<BH_DefaultTile>('c', TileType::LAYERED_CHAIN_ROW);
    AddCell<LayeredBoardPiece>('g', 'G', [](Match3BoardPiece& piece) { piece.health = 3; });
    auto& board = AddBoard("cgB");
    AddMoves(board, 9);
    auto& whole = AddGoal<CombinedWinCondition>(board.Host());
    auto& chains = AddGoal<BH_ChainedTileWinCondition>(whole.Host());
    auto& layers = AddGoal<BH_RemoveBorderLayerCondition>(whole.Host());
    chains.MinTiles = layers.MinBorderLayer = 1;
    Start();
    EXPECT_EQ(layers.GetRandomElementTarget(), &Piece(0, 1));
    auto& ground = dynamic_cast<LayeredBoardPiece&>(Piece(0, 1));
    ground.DestroyCurrentLayer();
    Run(0.5);
    EXPECT_EQ(layers.GetRemaining(), 1);
    ground.DestroyCurrentLayer();
    Run(0.5);
    EXPECT_EQ(layers.GetRemaining(), 0);
    Destroy(0, 0);
    Run(0.5);
    EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
}

}    // namespace
}    // namespace game
