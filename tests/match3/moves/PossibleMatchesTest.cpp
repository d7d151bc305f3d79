#include "engine/base/Strings.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "tests/match3/moves/MovesFixture.h"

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

TEST_F(PossibleMatchesTest, OfEqualMatchesTheBestOneServesTheGoalOrLiesLowest) {
    using enum TileColorType;
    struct Case {
        TileColorType wanted;
        int healthOfRed;
        std::string_view expected;
    };
    for (auto& [wanted, healthOfRed, expected] :
         {Case{Red, 1, "03 Left 3"}, Case{Green, 1, "23 Left 3"}, Case{Green, 2, "03 Left 3"}}) {
        auto& board = AddBoard("RRBR / YGYP / BBGB");
        auto& goal = board.Host().AddChild("Goal").Add<DestroyTileWinCondition>();
        goal.CheckTileColor = true;
        goal.TileColor = wanted;
        Play(board);
        Tile(0, 0).health = healthOfRed;
        EXPECT_EQ(Describe(moves.GetBestPossibleMatch()), expected);
    }
}

}    // namespace game
