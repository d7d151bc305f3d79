#include "content/level/hud/Goals.h"
#include "content/stage/BoardFX.h"
#include "content/stage/LevelCamera.h"
#include "engine/base/Clock.h"
#include "engine/ui/Image.h"
#include "match3/flow/briefing/WinConditionController.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/presentation/fx/BH_TileCollectorWinConditionFX.h"
#include "match3/presentation/fx/BH_TileWinConditionFX.h"
#include "tests/match3/DrawnLevel.h"
#include "tests/match3/PlayedLevel.h"

namespace game {
namespace {

using testing::DoubleNear;
using testing::ElementsAre;

// A level with the game's camera and goal list.
struct GoalCollector : testing::Test {
    void Start(std::string_view board, int tiles, TileType type = TileType::NORMAL,
               TileColorType wanted = TileColorType::Red) {
        drawn.Add(board).winCond = DrawnLevel::TileGoal(type, wanted, tiles);
        played.emplace(drawn.Text(), 1, 1);
        AddLevelCamera(The<Scenes>().Add("Cameras"), *ControllerManager::Instance());
        RegisterGoalItems();
        goals =
            &AddGoalRow(AddElement(MakeCanvas(The<Scenes>().Add("Canvas")), "goals").PlaceAt(at::left, {200, 0}), 100);
        goals->Initialize(played->logic.CurrentWinCondition());
        AddGoalCollector(goals->Host());
        connections += BH_TileWinConditionFX::OnTileFXReached.Subscribe([=, this](TileType, TileColorType color) {
            EXPECT_EQ(color, wanted);
            arrivals.push_back(The<Clock>().Now());
        });
        played->RunUntilSettled();
    }
    DefaultTile& Tile(int row, int column) { return *Ref(played->Board()[row, column]->Tile()); }
    static std::vector<BH_TileWinConditionFX*> Flying() { return The<Scenes>().FindAll<BH_TileWinConditionFX>(); }

    DrawnLevel drawn;
    std::optional<PlayedLevel> played;
    Ref<WinConditionController> goals;
    std::vector<double> arrivals;
    Connections connections;
};

TEST_F(GoalCollector, TheTilesOfASpecialLeaveOneByOneAndTheWinWaitsForTheLast) {
    Start("RRGR / GBRY", 4);
    auto& traveller = static_cast<SceneObject*>(Template("stage/GoalTile"))->Need<BH_TileWinConditionFX>();
    traveller.waitTimeBeforeTween = 0;
    traveller.tweenTravelTime = 1;
    played->Drag(Tile(1, 2), TileMoveDirection::Up);
    for (int frame = 0; frame < 120 && Flying().empty(); ++frame) played->process.RunFrames(1);
    double start = The<Clock>().Now();
    for (int frame = 0; frame < 300 && played->logic.Phase() != EndPhase::Won; ++frame) played->process.RunFrames(1);

    auto after = [&](double seconds) { return DoubleNear(start + seconds, 0.04); };
    EXPECT_THAT(arrivals, ElementsAre(after(1), after(1.1), after(1.2), after(1.3)));
    EXPECT_THAT(The<Clock>().Now(), DoubleNear(start + 1.48, 0.08));
    EXPECT_EQ(played->logic.End().Holds(), 0);
}

TEST_F(GoalCollector, TheCookiesThatAJarGivesAtOnceAreSeenOneByOne) {
    Start("jG", 5, TileType::COLLECTIBLE_FROM_CONTAINER, TileColorType::None);
    Tile(0, 0).DestroyTile(&played->logic);
    played->RunUntilSettled();
    ASSERT_THAT(arrivals, testing::SizeIs(2));
    EXPECT_THAT(arrivals[1] - arrivals[0], DoubleNear(0.1, 0.02));
}

TEST_F(GoalCollector, OnlyWhatAGoalStillCountsFliesAndItFliesToTheIcon) {
    Start("RGRBR", 2);
    auto clear = [&](int column) {
        Tile(0, column).DestroyTile(&played->logic);
        return Flying().size();
    };
    EXPECT_EQ(clear(1), 0u) << "another colour";
    ASSERT_EQ(clear(0), 1u);
    auto& icon = goals->WinConditionsHUD().front()->icon->Host();
    auto onScreen = icon.FindAbove<Canvas>()->ToScreen(icon.Position());
    EXPECT_LT((Camera::Main()->ScreenPoint(Flying()[0]->targetPosition) - onScreen).Length(), 1);
    played->RunUntilSettled();
    EXPECT_THAT(arrivals, testing::SizeIs(1));

    played->logic.CurrentWinCondition()->Pause(true);
    EXPECT_EQ(clear(2), 0u) << "the goal is paused";
    played->logic.CurrentWinCondition()->Pause(false);
    goals->WinConditionsHUD().front()->isCompleted = true;
    EXPECT_EQ(clear(4), 0u) << "the goal is met";
}

TEST_F(GoalCollector, TilesInFlightGoWithItAndLetTheLevelEnd) {
    Start("RG", 1);
    Tile(0, 0).DestroyTile(&played->logic);
    ASSERT_THAT(Flying(), testing::SizeIs(1));
    goals->Host().Destroy();
    played->process.RunFrames(30);
    EXPECT_TRUE(Flying().empty() && arrivals.empty());
    EXPECT_EQ(played->logic.Phase(), EndPhase::Won);
}

}    // namespace
}    // namespace game
