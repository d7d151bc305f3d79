#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "tests/match3/DrawnLevel.h"
#include "tests/match3/PlayedLevel.h"

namespace game {
namespace {

using testing::ElementsAre;

enum class Goal { Plain, Combined };
enum class Limit { Moves, Time, Rescue };

// Each goal with each limit, on boards where one swap clears three red tiles and uses up the limit.
struct LevelEndTest : testing::TestWithParam<std::tuple<Goal, Limit>> {
    void AddBoard(int redTiles, std::string_view tiles = "RGRB / BRYY / GGBG") {
        auto [goal, limit] = GetParam();
        auto& board = drawn.Add(tiles);
        board.winCond = DrawnLevel::TileGoal(TileType::NORMAL, TileColorType::Red, redTiles);
        if (goal == Goal::Combined) {
            auto all = std::make_unique<CombinedWinConditionSO>();
            all->id = "CombinedWinCondition";
            all->conditions.push_back(std::move(board.winCond));
            all->conditions.push_back(
                DrawnLevel::TileGoal(TileType::NORMAL, TileColorType::None, std::min(redTiles, 2)));
            board.winCond = std::move(all);
        }
        board.loseCond = DrawnLevel::Moves(1);
        if (limit == Limit::Rescue) board.loseCond->id = "RescueLoseCondition";
        if (limit != Limit::Time) return;
        auto time = std::make_unique<TimeLoseConditionSO>();
        time->id = "TimeLoseCondition";
        time->maxTime = 100;
        time->notifyInterval = 0.05f;
        board.loseCond = std::move(time);
    }

    void Start() {
        auto& logic = played.emplace(drawn.Text(), 1, 1).logic;
        logic.timeToChangeBoard = 0;
        Tell("goal", logic.OnWinBoard);
        Tell("next board", Match3BoardGameLogic::OnChangeBoard);
        Tell("win pending", logic.OnWinPending);
        Tell("won", logic.OnWinFinished);
        Tell("loss pending", logic.OnLosePending);
        Tell("lost", logic.OnLoseFinished);
        Run(0.5);
    }

    template<class... Args> void Tell(std::string what, Event<Args...>& event) {
        events += event.Subscribe([this, what](Args...) { told.push_back(what); });
    }
    std::vector<std::string> Told() { return std::exchange(told, {}); }
    void Run(double seconds) { played->process.RunFrames(static_cast<int>(seconds * 60)); }

    void MakeLastMove(BoardCoord from = {1, 1}, TileMoveDirection direction = TileMoveDirection::Up) {
        auto& limit = *played->logic.CurrentLoseCondition();
        if (std::get<Limit>(GetParam()) == Limit::Time) {
            limit.UpdateCondition(1);
            Run(0.95);
        }
        played->Drag(*played->Board()[from]->Tile(), direction);
        Run(3);
    }

    void Continue() {
        played->logic.UpdateConditions(5, 15, TileType::NORMAL, 1);
        played->logic.Restart();
        EXPECT_THAT(told, testing::IsEmpty()) << "who continues listens again only afterwards";
        Run(0.2);
    }

    static bool TakesInput() { return TilePlayerInput::Instance()->Host().IsActive(); }

    DrawnLevel drawn;
    std::optional<PlayedLevel> played;
    std::vector<std::string> told;
    Connections events;
};

INSTANTIATE_TEST_SUITE_P(, LevelEndTest,
                         testing::Combine(testing::Values(Goal::Plain, Goal::Combined),
                                          testing::Values(Limit::Moves, Limit::Time, Limit::Rescue)),
                         [](auto& test) {
                             return std::string(NameOf(std::get<Goal>(test.param))) +
                                    std::string(NameOf(std::get<Limit>(test.param)));
                         });

TEST_P(LevelEndTest, AGoalMetAtTheLastMomentIsAnnouncedOnceAndWins) {
    AddBoard(3);
    Start();
    MakeLastMove();
    std::erase(told, "loss pending");
    EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
    EXPECT_TRUE(The<GameSessionData>().Match3IsInPartyMode);
}

TEST_P(LevelEndTest, WithABoardToFollowItBringsThatOneWithoutAWordOfALoss) {
    AddBoard(3);
    AddBoard(3);
    Start();
    MakeLastMove();
    EXPECT_THAT(Told(), ElementsAre("goal", "next board"));
    EXPECT_TRUE(TakesInput());
    MakeLastMove();
    EXPECT_EQ(played->logic.Phase(), EndPhase::Won);
}

// The red tiles come together after a fall, or only when the cells of two combined rockets are free again.
TEST_P(LevelEndTest, WhatTheLastMoveSetsOffStillMeetsTheGoal) {
    struct {
        std::string_view tiles;
        BoardCoord from;
        TileMoveDirection direction;
    } cases[] = {{"YRRB / GBGR / YGYB", {2, 1}, TileMoveDirection::Up},
                 {"BRYG / G--B / RRBG / BYGY", {1, 1}, TileMoveDirection::Right}};
    for (auto [tiles, from, direction] : cases) {
        SCOPED_TRACE(tiles);
        drawn = {};
        for (int board = 0; board < 2; ++board) AddBoard(3, tiles);
        Start();
        MakeLastMove(from, direction);
        ASSERT_THAT(Told(), ElementsAre("goal", "next board"));
        MakeLastMove(from, direction);
        std::erase(told, "loss pending");
        EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
        events = {};
    }
}

TEST_P(LevelEndTest, AGoalThatIsMissedLosesOnAnyBoardAndOneMetMeanwhileCountsAtTheContinue) {
    AddBoard(4);
    AddBoard(4);
    Start();
    for (std::string_view next : {"next board", "win pending"}) {
        MakeLastMove();
        EXPECT_THAT(Told(), ElementsAre("loss pending", "lost"));
        EXPECT_FALSE(TakesInput());
        played->logic.CurrentWinCondition()->SetObjective(3);
        Continue();
        ASSERT_GE(told.size(), 2u);
        EXPECT_THAT(std::span(told).first(2), ElementsAre("goal", next));
        told.clear();
    }
    EXPECT_EQ(played->logic.Phase(), EndPhase::Won);
}

TEST_P(LevelEndTest, ABoardWhoseGoalIsMetFromTheBeginningIsPassed) {
    for (int redTiles : {0, 0, 3}) AddBoard(redTiles);
    Start();
    EXPECT_THAT(Told(), ElementsAre("goal", "next board", "goal", "next board"));
    EXPECT_TRUE(played->IsPlaying());
    EXPECT_TRUE(TakesInput());
}

}    // namespace
}    // namespace game
