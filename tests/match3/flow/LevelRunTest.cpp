#include "app/services/ServiceLocator.h"
#include "app/services/TimeManagerService.h"
#include "liveops/microquest/MicroQuestEventService.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/flow/endparty/WinExtraAction.h"
#include "match3/flow/goals/RescueLoseCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "match3/flow/logic/LevelEndHold.h"
#include "platform/Backend.h"
#include "services/config/RemoteConfigManager.h"
#include "services/levels/EndlessModeManagerService.h"
#include "services/levels/LevelGameManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfigReaderService.h"
#include "services/session/GameSessionData.h"
#include "tests/match3/flow/FlowFixture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Registers a service as it is shipped, without starting it.
template<class T> T& Install(const std::string& name) {
    auto& service = The<DataAssets>().Load<T>("services/" + name + ".json");
    ServiceLocator::Instance().RegisterService(&service);
    return service;
}

struct LevelRunTest : FlowFixture {};

// A bonus that takes a second.
struct Party : WinExtraAction {
    static inline int count = 0;
    void DoActions(Finish finish) override {
        ++count;
        CallLater(1, [this, finish] { finish(*this); });
    }
};

TEST_F(LevelRunTest, StartsWithTheMovesThatThePlayerGets) {
    auto& session = The<GameSessionData>();
    session.CurrentLevel = 7;
    ServiceLocator::Instance().RegisterModel(&session);
    auto& remote = The<DataAssets>().Add(std::make_unique<RemoteConfigManager>());
    ServiceLocator::Instance().RegisterService(&remote);
    The<platform::Backend>().remoteConfiguration.SetDefaults({{{"LevelMovements", "3:9,7:20,7:30"}}});

    Install<SavegameManagerService>("savegame-manager");
    Install<GameConfigReaderService>("game-config-reader");
    Install<TimeManagerService>("time-manager");
    auto& pass = Install<WaglyPassLiveOpService>("season-pass");
    pass.forceEventStatus = true;
    pass.ExecuteAfterRemoteConfig();
    pass.GetWaglyPassLiveOpStatusInfo() = {.passActivated = true, .extraMoves = 3};

    auto& limit = AddMoves(AddBoard("RGB"), 15);
    Start();
    EXPECT_EQ(limit.MovesLeft, 23);
    EXPECT_EQ(limit.MaxMoves, 23);
    EXPECT_THAT(Told(), ElementsAre("change", "show", "start"));
    EXPECT_FALSE(logic->IsReady);
    process.RunFrame(1 / 60.0);
    EXPECT_THAT(Told(), ElementsAre("board", "initialized"));
    EXPECT_TRUE(logic->IsReady);
    EXPECT_FALSE(logic->HasNextBoard());
}

TEST_F(LevelRunTest, ALimitWithoutAMoveLeavesOneAndIsToldLikeAGoalThatIsMetAlready) {
    auto& board = AddBoard("RGR / GRG");
    auto& limit = AddMoves(board, 0);
    AddRedGoal(board.Host(), 0);
    Start();
    EXPECT_TRUE(Logged(LogLevel::Warning, "bs[0].lc: the limit is below 1"));
    EXPECT_TRUE(Logged(LogLevel::Warning, "bs[0].wc: the goal is met before the first move"));
    EXPECT_EQ(limit.MovesLeft, 1);
}

TEST_F(LevelRunTest, TheLastMoveCanWin) {
    The<Templates>().Register("Test/Party", [](SceneObject& root) { root.Add<Party>(); });
    logic->WinExtraActionToDo = Template("Test/Party");
    Party::count = 0;
    auto& board = AddBoard("RGR / GRG");
    AddMoves(board, 1);
    AddRedGoal(board.Host(), 3);
    Start();
    RunUntilSettled();
    Told();

    Swap(1, 1, TileMoveDirection::Up);
    RunUntilSettled();
    Run(0.1);
    EXPECT_THAT(Told(), testing::UnorderedElementsAre("goal", "win pending", "loss pending"));
    EXPECT_TRUE(logic->IsGameOver());
    EXPECT_EQ(logic->Phase(), EndPhase::WinPending);
    Run(3);
    EXPECT_THAT(Told(), ElementsAre("won"));
    EXPECT_EQ(logic->Phase(), EndPhase::Won);
    EXPECT_EQ(Party::count, 1);
    logic->FinishGame(false);
    Run(1);
    EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(LevelRunTest, CanBeLostAndContinuedAgainAndAgain) {
    spawnersOnTop = true;
    auto& board = AddBoard("RGB");
    auto& limit = AddMoves(board, 1);
    AddRedGoal(board.Host(), 3);
    Start();
    Run(0.5);
    for (int continues = 1; continues <= 2; ++continues) {
        Told();
        while (limit.MovesLeft > 0) logic->CountNewMovementService();
        Run(0.1);
        EXPECT_THAT(Told(), ElementsAre("loss pending", "lost"));
        EXPECT_FALSE(board.Spawners().front()->IsEnabled());

        logic->UpdateConditions(5, 0, TileType::SPECIAL_BOMB, continues);
        logic->Restart();
        EXPECT_THAT(Told(), ElementsAre("restart"));
        EXPECT_TRUE(board.Spawners().front()->IsEnabled());
        EXPECT_EQ(limit.MovesLeft, 5);
        EXPECT_FALSE(logic->IsGameOver());
    }
    EXPECT_EQ(std::ranges::count(Text(), '1'), 2) << Text();
    EXPECT_EQ(board.WinCondition()->GetObjectivesLeft(), 3) << "what makes room doesn't count";
}

TEST_F(LevelRunTest, AContinueAddsToWhatIsLeft) {
    auto& board = AddBoard("RGB");
    auto& limit = AddLimit<RescueLoseCondition>(board);
    Start();
    logic->FinishGame(false);    // the board can't be reshuffled
    Run(0.1);
    logic->UpdateConditions(5, 0, TileType::NORMAL, 1);
    EXPECT_EQ(limit.MovesLeft, 8);
}

TEST_F(LevelRunTest, AGoalThatWasMetAfterTheLossWinsWithTheContinue) {
    auto& board = AddBoard("RGB");
    AddMoves(board, 9);
    auto& goal = board.Host().AddChild("Goal").Add<DestroyTileWinCondition>();
    goal.MinTiles = 1;
    Start();
    logic->FinishGame(false);
    Run(0.1);
    Tile(0, 0).DestroyTile(logic);
    Run(1);
    EXPECT_EQ(logic->Phase(), EndPhase::Lost);
    logic->Restart();
    Run(0.1);
    EXPECT_EQ(logic->Phase(), EndPhase::Won);
}

TEST_F(LevelRunTest, EffectsHoldBackTheEnd) {
    AddMoves(AddBoard("RGB"), 9);
    Start();
    Run(0.5);
    Told();
    LevelEndHold hold;
    hold.Take();
    logic->FinishGame(true);
    Run(1);
    EXPECT_THAT(Told(), ElementsAre("win pending"));
    hold.Release();
    hold.Release();
    Run(0.2);
    EXPECT_THAT(Told(), ElementsAre("won"));
    EXPECT_EQ(logic->End().Holds(), 0);
}

TEST_F(LevelRunTest, GoesOnWithTheNextBoard) {
    logic->timeToChangeBoard = 0.5;
    auto &first = AddBoard("RGR / GRG"), &second = AddBoard("RRG / GGR");
    AddMoves(first, 1);
    AddRedGoal(first.Host(), 3);
    auto& limit = AddMoves(second, 4);
    auto& goal = AddRedGoal(second.Host(), 3);
    Start();
    Run(0.5);
    Told();
    EXPECT_TRUE(logic->IsFirstBoard());

    Swap(1, 1, TileMoveDirection::Up);
    Run(3);
    EXPECT_THAT(Told(), ElementsAre("goal", "change", "board")) << "the used-up limit goes with its board";
    EXPECT_EQ(Text(), "RRG / GGR");
    EXPECT_EQ(logic->CurrentBoardCount(), 2);
    EXPECT_EQ(goal.CurrentTiles, 0);

    Swap(1, 2, TileMoveDirection::Up);
    Run(2);
    EXPECT_EQ(limit.MovesLeft, 3);
    EXPECT_THAT(Told(), ElementsAre("goal", "win pending", "won"));
}

TEST_F(LevelRunTest, ABoardWhoseGoalIsMetFromTheBeginningIsPassed) {
    logic->timeToChangeBoard = 0;
    for (int tiles : {0, 0, 3}) {
        auto& board = AddBoard("RGB");
        AddMoves(board, 1);
        AddRedGoal(board.Host(), tiles);
    }
    Start();
    Run(1);
    EXPECT_EQ(logic->CurrentBoardCount(), 3);
    EXPECT_EQ(logic->Phase(), EndPhase::Playing);
}

TEST_F(LevelRunTest, ALevelWithoutMovesForItsNextBoardIsLostThere) {
    logic->timeToChangeBoard = 0;
    auto &first = AddBoard("RGR / GRG"), &second = AddBoard("RRG / GGR");
    AddRedGoal(first.Host(), 3);
    AddRedGoal(second.Host(), 3);
    auto& limit = logic->LevelBoardData->Host().AddChild("Limit").Add<MoveLoseCondition>();
    limit.MaxMoves = 1;
    Start();
    Run(0.5);
    Told();
    Swap(1, 1, TileMoveDirection::Up);
    Run(3);
    EXPECT_THAT(Told(), ElementsAre("goal", "change", "board", "loss pending", "lost"));
    logic->UpdateConditions(5, 0, TileType::NORMAL, 1);
    logic->Restart();
    Swap(1, 2, TileMoveDirection::Up);
    Run(2);
    EXPECT_THAT(Told(), ElementsAre("restart", "goal", "win pending", "won"));
}

TEST_F(LevelRunTest, ATimeLimitStandsStillWhileItIsPaused) {
    auto& limit = AddLimit<TimeLoseCondition>(AddBoard("RGB"));
    limit.MaxTime = 60;
    Start();
    Run(0.5);
    EXPECT_EQ(limit.GetLoseCondLeft(), 59);
    limit.Pause(true);
    Run(10);
    limit.Pause(false);
    Told();
    Run(59.45);
    EXPECT_THAT(Told(), IsEmpty());
    Run(0.15);    // 70 s, and a few frames for the decision
    EXPECT_THAT(Told(), ElementsAre("loss pending", "lost"));
    EXPECT_EQ(logic->Phase(), EndPhase::Lost) << "for whoever was away in the settings meanwhile";

    logic->UpdateConditions(5, 15, TileType::NORMAL, 1);
    logic->Restart();
    Run(14.95);
    EXPECT_THAT(Told(), ElementsAre("restart"));
    Run(0.15);
    EXPECT_THAT(Told(), ElementsAre("loss pending", "lost"));
}

TEST_F(LevelRunTest, EndlessModeTakesMovesAway) {
    auto& board = AddBoard("RGB");
    auto& limit = AddMoves(board, 20);
    board.ConfigLevel()->UsedInInfiniteMode = true;
    board.InfiniteModeInfo = {2, 4};
    auto& progress = Install<SavegameManagerService>("savegame-manager");
    progress.MaxLevelWon() = Install<LevelGameManagerService>("level-game-manager").GetTotalLevels();
    Install<EndlessModeManagerService>("endless-mode-manager").Execute();
    std::set<int> seen;
    Start();
    for (int start = 0; start < 50; ++start) {
        seen.insert(limit.MovesLeft);
        limit.InitComponent();
        logic->StartGame(start);
    }
    EXPECT_THAT(seen, ElementsAre(16, 17, 18));
    EXPECT_EQ(limit.MaxMoves, 20);
}

// ---- Micro-quests

struct MicroQuestCountTest : FlowFixture {
    MicroQuestCountTest() {
        The<Clock>().LocalNow(DateTime::Of(2024, 5, 9, 23));    // a Thursday
        Install<TimeManagerService>("time-manager");
        Install<SavegameManagerService>("savegame-manager").MaxLevelWon() = 20;
        quests.Execute();
        quests.GetActiveEventData()->Saved().dateStart = "05/06/2024 08:00:00";
        ServiceLocator::Instance().RegisterModel(&session);
        AddMoves(AddBoard("RRRR5G1R"), 9);
        game.FindBelow<AbstractMatchesFinder>()->rules.clear();
        Start();
    }

    // How many of these tiles count.
    int Count(std::initializer_list<int> columns, Component* source = nullptr) {
        for (int column : columns) Tile(0, column).DestroyTile(source ? source : logic);
        Run(0.5);
        return std::exchange(quests.GetActiveEventData()->RetrievedAmountInLevel, 0);
    }

    MicroQuestEventService& quests = Install<MicroQuestEventService>("micro-quest");
    GameSessionData& session = The<GameSessionData>();
};

TEST_F(MicroQuestCountTest, EachQuestCountsItsOwnTiles) {
    EXPECT_EQ(Count({0, 1, 5}), 2);
    The<Clock>().LocalNow(DateTime::Of(2024, 5, 10, 9));
    EXPECT_EQ(Count({2, 4, 6}), 1);
}

TEST_F(MicroQuestCountTest, OnlyWhatThePlayerClearsInTheWeekOfTheQuest) {
    SceneObject ground("Ground");
    EXPECT_EQ(Count({0}, &ground.Add<BH_TileExpansionController>()), 0);
    session.Match3IsInPartyMode = true;
    EXPECT_EQ(Count({1}), 0);
    session.Match3IsInPartyMode = false;
    The<Clock>().LocalNow(DateTime::Of(2024, 5, 13, 9));
    EXPECT_EQ(Count({2}), 0);
    quests.GetActiveEventData()->Saved().dateStart = "05/13/2024 08:00:00";
    EXPECT_EQ(Count({3}), 1);
    logic->CurrentBoardData->Host().DestroyNow();
    EXPECT_EQ(Count({}), 0);
}

}    // namespace
}    // namespace game
