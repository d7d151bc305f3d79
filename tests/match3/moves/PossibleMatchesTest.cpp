#include "engine/base/Strings.h"
#include "tests/match3/DrawnLevel.h"
#include "tests/match3/moves/MovesFixture.h"
#include "tests/match3/PlayedLevel.h"

namespace game {

struct PossibleMatchesTest : MovesFixture {
    // "12 Up 3": the tile at row 1, column 2 would match three tiles by moving up.
    static std::string Describe(const PossibleMatchData* move) {
        if (!move) return "";
        auto place = move->triggeredTile->BoardPiece()->boardPosition;
        return Format("{0}{1} {2} {3}", place.Row, place.Col, NameOf(move->tileMovement), move->match.tiles.size());
    }
};

TEST_F(PossibleMatchesTest, EachTileHasItsLargestMatch) {
    struct Case {
        std::string_view board;
        std::vector<std::string> expected;
    };
    for (auto& [board, expected] : {
             Case{moveless, {}},
             {"RRG / GBR", {"12 Up 3"}},                             // not the green one down as well
             {"GRB / RRG / BGR / GRB", {"22 Left 4", "31 Up 3"}},    // and not 3 upwards
             {"GRB / RRG / BGR / GYB", {"22 Left 3"}},               // the last of equals
         }) {
        Show(board);
        std::vector<std::string> found;
        for (auto& move : moves.FindPossibleMatches()) found.push_back(Describe(&move));
        EXPECT_EQ(found, expected) << board;
    }
}

TEST_F(PossibleMatchesTest, AMatchWithTilesOutOfSightIsNoMove) {
    Show("RRG / GBR");
    moves.firstRowInReach = 1;
    EXPECT_TRUE(moves.FindPossibleMatches().empty());
}

TEST_F(PossibleMatchesTest, OneMoveIsChosen) {
    Show("RRGRB / BYBYP / GGYGG / BYGYB");
    EXPECT_EQ(Describe(moves.GetFirstPossibleMatch()), "03 Left 3");
    EXPECT_EQ(Describe(moves.GetBestPossibleMatch()), "32 Up 5");
    std::set<std::string> drawn;
    for (int i = 0; i < 50; ++i) drawn.insert(Describe(moves.GetRandomPossibleMatch()));
    EXPECT_EQ(drawn.size(), moves.FindPossibleMatches().size());

    Show(moveless);
    EXPECT_FALSE(moves.GetFirstPossibleMatch() || moves.GetRandomPossibleMatch() || moves.GetBestPossibleMatch());
}

// Of two equal matches the lower one is better, unless the upper one does more for the goal.
TEST(PossibleMatches, TheBestOneServesTheGoal) {
    using enum TileType;
    auto tiles = [](TileType type, TileColorType color = TileColorType::None) {
        return DrawnLevel::TileGoal(type, color, 9);
    };
    auto count = [](std::string id, std::string amount) {
        auto goal = std::make_unique<AbstractWinConditionSO>();
        goal->id = std::move(id);
        goal->extraParams = Dictionary{{{std::move(amount), std::int64_t{9}}}};
        return goal;
    };
    auto lamps = [=] { return count("BH_LampTileWinCondition", "MinTiles"); };
    auto grass = [=] { return count("BH_RemoveBorderLayerWinCondition", "MinBorderLayer"); };
    constexpr int aboveUpper = 0, upper = 1, belowUpper = 2, aboveLower = 3;
    constexpr auto stone = SPECIAL_BLOCKER;
    struct Case {
        std::string_view what;
        std::unique_ptr<AbstractWinConditionSO> goal;
        int row;
        TileType tile;                       // in the first cell of that row
        std::optional<int> grassInColumn;    // of the upper match
        bool isUpperBetter;
    };
    Case cases[] = {
        {"nothing", tiles(NORMAL, TileColorType::Yellow), belowUpper, stone, {}, false},
        {"its colour", tiles(NORMAL, TileColorType::Red), belowUpper, stone, {}, true},
        {"tyres", tiles(MOVABLE_LAYER), belowUpper, MOVABLE_LAYER, {}, true},
        {"what is in ice", tiles(COLLECTIBLE), belowUpper, LAYERED_FOOD_COLLECTIBLE, {}, true},
        {"what is in a jar", tiles(COLLECTIBLE_FROM_CONTAINER), belowUpper, COLLECTIBLE_CONTAINER, {}, true},
        {"a dropper that falls", tiles(DROPPER), aboveUpper, DROPPER, {}, true},
        {"a dropper that doesn't", tiles(DROPPER), belowUpper, DROPPER, {}, false},
        {"a lamp that is off", lamps(), belowUpper, LAMP_OFF, {}, true},
        {"a lamp that the lower one puts out", lamps(), aboveLower, LAMP_ON, {}, true},
        {"grass where a tile goes", grass(), belowUpper, stone, 2, true},
        {"grass that it leaves", grass(), belowUpper, stone, 3, false},
        {"grass that nobody wants", tiles(NORMAL, TileColorType::Yellow), belowUpper, stone, 0, false},
    };
    for (auto& [what, goal, row, tile, grassInColumn, isUpperBetter] : cases) {
        DrawnLevel level;
        auto& board = level.Add("ssss / RRGR / ssss / ssss / BBGB");
        board.winCond = std::move(goal);
        level.Put(row, 0, tile);
        if (grassInColumn) level.Bury(upper, *grassInColumn, "Grass");
        PlayedLevel game(level.Text(), 1, 1);
        auto* best = game.Moves().GetBestPossibleMatch();
        ASSERT_TRUE(best) << what;
        EXPECT_EQ(best->triggeredTile->BoardPiece()->boardPosition.Row == upper, isUpperBetter) << what;
    }
}

}    // namespace game
