#include "engine/scene/Templates.h"
#include "match3/engine/matches/BalloonMatchRules.h"
#include "match3/engine/matches/ComboMatchRuleTilesCombined.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/presentation/effects/AbstractEffect.h"
#include "tests/match3/matches/FinderFixture.h"

namespace game {

struct SpecialsTest : FinderFixture {
    SpecialsTest() {
        animations.combineAnimationDuration = 0.3f;
        animations.delayBetweenCombineAndUnlockSources = 0.2f;
    }

    // How many seconds later it is so.
    double WhenIs(const std::function<bool()>& fulfilled) {
        double start = The<Clock>().Now();
        while (!fulfilled() && The<Clock>().Now() < start + 5) Run(1 / 60.0);
        return The<Clock>().Now() - start;
    }

    void MarkAsSwapped(DefaultTile& dragged, DefaultTile& other) {
        dragged.tileMovedByUser = dragged.tileMovedDueToUsersAction = other.tileMovedDueToUsersAction = true;
    }

    static constexpr double twoFrames = 2 / 60.0 + 0.001;
    BoardAnimations& animations = game.Need<BoardAnimations>();
};

TEST_F(SpecialsTest, ASpecialTakesThePlaceOfTheTileThatThePlayerMoved) {
    ShowAtRest("RRRR / GBGB");
    auto& piece = Piece(0, 1);
    MarkAsSwapped(Tile(0, 1), Tile(1, 1));
    bool isStable = false;
    auto stable = StabilityChecker::Instance()->OnStableBoard.Subscribe([&] { isStable = true; });

    DestroyMatches();
    EXPECT_TRUE(piece.IsLocked() && !Tile(0, 0).ActiveForMatch());
    EXPECT_NEAR(WhenIs([&] { return Text() == ".2.. / GBGB"; }), 0.3, twoFrames);
    EXPECT_NEAR(WhenIs([&] { return !piece.IsLocked(); }), 0.2, twoFrames);
    EXPECT_FALSE(piece.owner);
    EXPECT_TRUE(piece.Tile()->owner);
    EXPECT_NEAR(WhenIs([&] { return isStable; }), 0.6, twoFrames);
    EXPECT_FALSE(piece.Tile()->owner);
    EXPECT_EQ(Text(), ".2.. / GBGB");
}

TEST_F(SpecialsTest, EachShapeMakesItsSpecial) {
    for (auto [board, special] : std::initializer_list<std::pair<std::string_view, char>>{{"RRRR", '2'},
                                                                                          {"R / R / R / R", '3'},
                                                                                          {"RRRRR", '4'},
                                                                                          {"RR / RR", '5'},
                                                                                          {"RRR / .R. / .R.", '1'},
                                                                                          {"R.. / RRR / R..", '1'},
                                                                                          {"RRR / R.. / R..", '1'}}) {
        ShowAtRest(board);
        DestroyMatches();
        RunUntilSettled();
        EXPECT_EQ(std::ranges::count(Text(), special), 1) << board << " has become " << Text();
    }
}

TEST_F(SpecialsTest, ATileUnderALayerStaysAndMakesNoRoom) {
    ShowAtRest("RRRR");
    for (int column : {2, 3}) Tile(0, column).health = 2;
    DestroyMatches();
    RunUntilSettled();
    EXPECT_EQ(Text(), ".2RR");
    EXPECT_EQ(Tile(0, 2).health, 1);
    EXPECT_TRUE(Tile(0, 2).ActiveForMatch());
}

TEST_F(SpecialsTest, TilesOfTheGoalNeednotWait) {
    struct RedGoal : AbstractWinCondition {
        float CalculateObjectiveProgress() override { return 0; }
        bool Check() override { return false; }
        bool ContainsTileOf(TileType, TileColorType color, AbstractWinCondition**) override {
            return color == TileColorType::Red;
        }
    };
    ShowAtRest("RRRR / GGGG");
    logic->CurrentBoardData->Host().Add<RedGoal>();
    FindRule<MatchRuleLineCombo>("Line4").WaitForCombineAnimWithTargetTiles = false;
    DestroyMatches();
    EXPECT_EQ(std::ranges::count(Text(), '2'), 1);
    Run(0.35);
    EXPECT_EQ(std::ranges::count(Text(), '2'), 2);
}

TEST_F(SpecialsTest, EveryBalloonIsReplacedWhereItWas) {
    ShowAtRest("rRr / GBG / gGg");
    DestroyMatches();
    EXPECT_EQ(Text(), "... / GBG / ...");
    EXPECT_TRUE(Piece(0, 0).IsLocked() && Piece(2, 2).IsLocked());
    RunUntilSettled();
    EXPECT_EQ(Text(), "*.* / GBG / *.*");
}

TEST_F(SpecialsTest, BalloonsThatFormAShapeMakeItsSpecialToo) {
    ShowAtRest("rRRRB / BGBgG / GBGGG");
    DestroyMatches();
    RunUntilSettled();
    auto top = Text().substr(0, 5), rest = Text().substr(5);
    EXPECT_TRUE(std::ranges::count(top, '2') == 1 && std::ranges::count(top, '*') == 1) << Text();
    EXPECT_TRUE(std::ranges::count(rest, '5') == 1 && std::ranges::count(rest, '*') == 1) << Text();
}

// ---- Specials that are swapped into each other

struct ScriptedEffect : AbstractEffect {
    void Execute(Match3BoardElement* position, Callback onFinish) override {
        BoardElement = position;
        OnFinishEffect = std::move(onFinish);
        last = this;
    }
    using AbstractEffect::RaiseOnEffectEnd;
    static inline Ref<ScriptedEffect> last;
};

struct CombinedTest : SpecialsTest {
    void Combine(std::string_view board) {
        ShowAtRest(board);
        for (auto& result : FindRule<ComboMatchRuleTilesCombined>("Combined").listComboTilesCombination)
            result.delayToUnlockSources = 1;
        MarkAsSwapped(Tile(0, 1), Tile(0, 0));
        DestroyMatches(true);
    }
    bool IsLocked() { return Piece(0, 0).IsLocked() || Piece(0, 1).IsLocked(); }
};

TEST_F(CombinedTest, TheirEffectKeepsBothCellsUntilAfterItsEnd) {
    The<Templates>().Register("effects/BigCross", [](SceneObject& root) { root.Add<ScriptedEffect>(); });
    Combine("12");
    ASSERT_TRUE(ScriptedEffect::last);
    EXPECT_EQ(ScriptedEffect::last->BoardElement.Get(), &Piece(0, 1));
    EXPECT_EQ(ScriptedEffect::last->affectedRatio, 2);
    Run(2);
    EXPECT_EQ(Text(), "..");
    EXPECT_TRUE(Piece(0, 0).IsLocked() && Piece(0, 1).IsLocked());
    ScriptedEffect::last->RaiseOnEffectEnd();
    EXPECT_NEAR(WhenIs([&] { return !IsLocked(); }), 1, twoFrames);
    RunUntilSettled();
}

TEST_F(CombinedTest, WithoutAnEffectTheCellsAreFreedAsWell) {
    Combine("12");
    EXPECT_TRUE(IsLocked());
    EXPECT_NEAR(WhenIs([&] { return !IsLocked(); }), 1, twoFrames);
    EXPECT_EQ(Text(), "..");
}

TEST_F(CombinedTest, TheTableMayNameATileInstead) {
    ShowAtRest("21");
    auto& table = FindRule<ComboMatchRuleTilesCombined>("Combined").listComboTilesCombination;
    table.insert(table.begin(), {.tilesTypeToCombine = {TileType::SPECIAL_BOMB, TileType::SPECIAL_ROW},
                                 .tileTypeResult = TileType::SPECIAL_BOMB_COLOR});
    MarkAsSwapped(Tile(0, 1), Tile(0, 0));
    DestroyMatches(false);
    EXPECT_EQ(Text(), "21");    // a landing or a check of the whole board doesn't combine
    DestroyMatches(true);
    EXPECT_NEAR(WhenIs([&] { return !IsLocked(); }), 1, twoFrames);
    EXPECT_EQ(Text(), ".4");
}

}    // namespace game
