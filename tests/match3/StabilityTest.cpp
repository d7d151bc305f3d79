#include "tests/match3/BoardFixture.h"

namespace game {

// Finds as many matches as it is told.
struct ScriptedFinder : AbstractMatchesFinder {
    bool FindMatches(bool) override {
        matchAdvancedData.clear();
        if (left > 0) matchAdvancedData.push_back({{tile}, &rule()});
        return HasFoundMatches();
    }
    const std::vector<MatchData>& FindMatchesFromTiles(const TileList&, bool) override { return matchAdvancedData; }
    void ActivateSpecialRules(bool) override {}

    struct Rule : MatchRuleBase {
        void RaiseMatchActions(const TileList& tiles, bool) override {
            --*left;
            StabilityChecker::Instance()->IncreaseLock(tiles.front().Get());
            StabilityChecker::Instance()->DecreaseLock(tiles.front().Get());
        }
        int* left;
    };
    Rule& rule() {
        auto* found = Host().Find<Rule>();
        auto& made = found ? *found : Host().Add<Rule>();
        made.left = &left;
        return made;
    }
    Ref<DefaultTile> tile;
    int left = 0;
};

struct StabilityTest : BoardFixture {
    StabilityTest() {
        finder = &game.Add<ScriptedFinder>();
        Show("RG");
        finder->tile = &Tile(0, 0);
        for (auto [event, word] : {std::pair{&checker.OnStableBoard, "stable "},
                                   {&checker.OnPostStableBoard, "after "},
                                   {&checker.OnNotMatchesFound, "none "}})
            connections += event->Subscribe([this, word] { told += word; });
    }
    std::string Told() { return std::exchange(told, {}); }

    StabilityChecker& checker = *StabilityChecker::Instance();
    ScriptedFinder* finder;
    std::string told;
    Connections connections;
};

TEST_F(StabilityTest, TheBoardIsStableWhenTheLastReleaseHasCounted) {
    auto &owner = Tile(0, 0), &stranger = Tile(0, 1);
    checker.IncreaseLock(&owner);
    checker.IncreaseLock(&owner);
    checker.DecreaseLock(&owner);
    Run(0.05);
    checker.DecreaseLock(&owner);
    checker.DecreaseLock(&stranger);
    EXPECT_TRUE(Logged(LogLevel::Warning, "DecreaseLock sin increase Owner = NORMALG (game.BH_DefaultTile) . Id = "));
    EXPECT_EQ(checker.UnstableLock(), 2);
    Run(0.0667);
    EXPECT_EQ(checker.UnstableLock(), 1);
    EXPECT_EQ(Told(), "");
    Run(0.05);
    EXPECT_TRUE(checker.IsStable());
    EXPECT_EQ(Told(), "stable after none ");
    Run(1);
    EXPECT_EQ(Told(), "");
}

TEST_F(StabilityTest, MatchesThatAreLeftKeepTheBoardGoing) {
    finder->left = 2;
    checker.TryCheckStableBoard();
    EXPECT_EQ(Told(), "");
    Run(0.12);
    EXPECT_EQ(finder->left, 0);
    EXPECT_EQ(Told(), "");
    Run(0.12);
    EXPECT_EQ(Told(), "stable after none ");
}

TEST_F(StabilityTest, AnOwnerThatGoesTakesItsLocksAlong) {
    for (int i = 0; i < 3; ++i) checker.IncreaseLock(&Tile(0, 1));
    checker.DecreaseLock(1);
    Tile(0, 1).Host().DestroyNow();
    EXPECT_TRUE(Logged(LogLevel::Warning, "is being cleaning pending stability locks: 3"));
    EXPECT_EQ(checker.UnstableLock(), 0);
    EXPECT_EQ(Told(), "stable after none ");

    checker.IncreaseLock(nullptr);
    checker.DecreaseLock(nullptr);
    EXPECT_TRUE(Logged(LogLevel::Error, "Owner is null. Lock is not able to be increased"));
    EXPECT_TRUE(Logged(LogLevel::Error, "DecreaseLock sin increase. OWNER NULL"));
}

TEST_F(StabilityTest, AResetForgetsWhatIsStillBeingReleased) {
    checker.IncreaseLock(&Tile(0, 0));
    checker.DecreaseLock(&Tile(0, 0));
    checker.ResetLock();
    Run(0.2);
    EXPECT_EQ(checker.UnstableLock(), 0);
    EXPECT_EQ(Told(), "");
    checker.Enabled(false);
    checker.TryCheckStableBoard();
    EXPECT_EQ(Told(), "");
}

static Routine HoldForASecond(Component& owner) {
    StabilityLock lock(owner);
    co_await Seconds{1};
}

TEST_F(StabilityTest, AHeldLockEndsWithItsRoutine) {
    auto routine = logic->StartRoutine(HoldForASecond(*logic));
    Run(0.5);
    EXPECT_FALSE(checker.IsStable());
    routine.Stop();
    Run(0.12);
    EXPECT_TRUE(checker.IsStable());
}

TEST_F(StabilityTest, AnimationsHoldTheirCellsAndTellTheirEndOnce) {
    auto& animations = game.Need<BoardAnimations>();
    auto& board = *logic->CurrentBoardData;
    int ended = 0;
    auto end = [&](Match3BoardPiece&, Match3BoardPiece&, bool userFired) { ended += userFired; };
    auto &red = Tile(0, 0), &green = Tile(0, 1);

    board.SwitchTiles(red, green, false);
    animations.SwitchTilesFromSuccess(Piece(0, 0), Piece(0, 1), true, 1, end);
    Run(0.1);
    EXPECT_TRUE(Piece(0, 0).IsLocked() && red.IsMoving());
    Run(0.12);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(Piece(0, 0).IsLocked() || red.IsMoving());
    EXPECT_EQ(red.LocalPosition(), (Vector3{1, 0, 0}));

    board.SwitchTiles(red, green, false);
    animations.SwitchTilesFromFailure(Piece(0, 0), Piece(0, 1), true, end);
    Run(0.2);
    EXPECT_NEAR(red.LocalPosition().x, 0, 0.1f);
    green.Host().DestroyNow();    // in the middle of it
    Run(0.22);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(red.LocalPosition(), (Vector3{1, 0, 0}));
    EXPECT_FALSE(LockChecker::Instance()->IsLocked());
}

}    // namespace game
