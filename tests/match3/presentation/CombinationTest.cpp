#include "engine/base/Clock.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/presentation/effects/AbstractEffect.h"
#include "match3/presentation/effects/EffectsController.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"
#include "tests/match3/DrawnLevel.h"
#include "tests/match3/PlayedLevel.h"

namespace game {
namespace {

constexpr std::string_view specials = "*-|oa";
using Rows = std::vector<std::string>;

// The specials of the shipped game on a drawn board.
struct SpecialsGame : PlayedLevel {
    SpecialsGame(const Rows& rows, bool refills, std::uint32_t seed = 1) : PlayedLevel(Text(rows, refills), 1, seed) {
        connections += Match3BoardPiece::OnTileDestroyed.Subscribe([this](auto&, DefaultTile& tile) {
            auto* source = tile.sourceDestroy.Get();
            cleared += dynamic_cast<AbstractEffect*>(source) || dynamic_cast<TargetTravellerElementEffect*>(source);
        });
    }

    static std::string Text(const Rows& rows, bool refills) {
        DrawnLevel level;
        level.AddRows(rows).winCond = DrawnLevel::TileGoal(TileType::NORMAL, TileColorType::Red, 9999);
        if (refills) level.RefillFromTop();
        return level.Text();
    }

    DefaultTile& At(BoardCoord at) { return *Board()[at]->Tile(); }

    // Tells what is left over when the board has come to rest, or nothing.
    std::string Rest() {
        if (!RunUntilSettled()) return "the board never comes to rest";
        if (logic.canWinLoseChecked != 0 || logic.frisbiesFlying != 0) return "the end of the level is held";
        if (!StabilityChecker::Instance()->LockObjets.empty()) return "a stability lock";
        if (!FindController<EffectsController>()->CurrentEffects.empty()) return "a registered effect";
        if (The<Scenes>().FindFirst<AbstractEffect>(Include::All)) return "an effect";
        if (The<Scenes>().FindFirst<TargetTravellerElementEffect>(Include::All)) return "a traveller";
        for (auto* piece : Board().GetAllPieces(false))
            if (piece->owner || piece->IsLocked()) return "a claim or lock on " + piece->Host().name;
        for (auto* tile : Board().Host().FindAllBelow<DefaultTile>())
            if (tile->owner || !tile->AllowToMove || !tile->BoardPiece() || tile->BoardPiece()->Tile() != tile)
                return "the tile " + tile->Host().name;
        for (auto& line : log.lines)
            if (line.level == LogLevel::Error && !line.text.contains("to go not found") &&
                !line.text.contains("MATCH NOT FOUND"))
                return "logged: " + line.text;
        return "";
    }

    int cleared = 0;    // by effects, and not by the matches that follow
};

TEST(CombinationTest, ASingleSpecialIsOverInAboutASecond) {
    for (auto [letter, tiles] : {std::pair{'*', 24}, {'-', 8}, {'|', 8}, {'o', 22}, {'a', 5}}) {
        auto rows = DrawnLevel::Calm(9);
        rows[4][4] = letter;
        SpecialsGame game(rows, false);
        double start = The<Clock>().Now();
        game.Tap(game.At({4, 4}));
        Ref effect = The<Scenes>().FindFirst<AbstractEffect>();
        ASSERT_TRUE(effect) << letter;
        while (effect && The<Clock>().Now() < start + 5) game.process.RunFrames(1);
        EXPECT_THAT(The<Clock>().Now() - start, testing::AllOf(testing::Gt(0.35), testing::Lt(1.35))) << letter;
        EXPECT_EQ(game.cleared, tiles) << letter;
        EXPECT_EQ(game.Rest(), "") << letter;
    }
}

TEST(CombinationTest, EachIsAsBigAsItShouldBe) {
    for (auto [pair, least, most] : {std::tuple{"**", 47, 47},
                                     {"-|", 15, 17},
                                     {"*-", 43, 50},
                                     {"aa", 10, 11},
                                     {"a*", 12, 29},
                                     {"a|", 9, 13},
                                     {"o-", 70, 130},
                                     {"oa", 70, 160},
                                     {"oo", 79, 79}}) {
        auto rows = DrawnLevel::Calm(9);
        rows[4].replace(3, 2, pair);
        SpecialsGame game(rows, false);
        game.Drag(game.At({4, 3}), TileMoveDirection::Right);
        EXPECT_EQ(game.Rest(), "") << pair;
        EXPECT_THAT(game.cleared, testing::AllOf(testing::Ge(least), testing::Le(most))) << pair;
    }
}

// Each pair is played on a few of the board's places. COMBINATION_STRIDE=1 plays it on all.
TEST(CombinationTest, AnyPairAnywhereLeavesNothingBehind) {
    const Rows board{"RGBY#G", "B#RGBY", "RGtYcG", "dYR##Y", "RiBYRa", "#Y-GsY"};
    const char* setting = std::getenv("COMBINATION_STRIDE");
    int stride = setting ? std::atoi(setting) : 37, count = 0;
    for (char first : specials)
        for (char second : specials)
            for (int cell = 0; cell < 36; ++cell)
                for (auto way : {TileMoveDirection::Right, TileMoveDirection::Up}) {
                    BoardCoord from{cell / 6, cell % 6};
                    auto to = from + (way == TileMoveDirection::Right ? BoardCoord{0, 1} : BoardCoord{-1, 0});
                    if (to.Row < 0 || to.Col > 5 || board[from.Row][from.Col] == '#' || board[to.Row][to.Col] == '#' ||
                        count++ % stride != 0)
                        continue;
                    auto rows = board;
                    rows[from.Row][from.Col] = first;
                    rows[to.Row][to.Col] = second;
                    SCOPED_TRACE(testing::PrintToString(rows) + from.ToString() + to.ToString());
                    SpecialsGame game(rows, true, static_cast<std::uint32_t>(count));
                    Ref dragged = &game.At(from), other = &game.At(to);
                    game.Drag(*dragged, way);
                    ASSERT_EQ(game.Rest(), "");
                    ASSERT_FALSE(dragged || other);
                    ASSERT_GT(game.cleared, 0);
                }
}

}    // namespace
}    // namespace game
