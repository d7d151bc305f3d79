#include "engine/base/Strings.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/engine/matches/MatchRuleShapes.h"
#include "tests/match3/matches/FinderFixture.h"

namespace game {

struct FinderTest : FinderFixture {
    struct Case {
        std::string_view board, expected;
    };

    std::string Found(std::string_view text) {
        ShowAtRest(text);
        finder->FindMatches(true);
        return Describe(finder->matchAdvancedData);
    }

    // "10 Up, 03 Left": the tiles that could move.
    std::string Moves() {
        finder->FindPossibleMatches();
        std::string text;
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(true))
            for (auto& move : piece->Tile() ? piece->Tile()->matchesFromTile : std::vector<PossibleMatchData>())
                text += Format("{0}{1}{2} {3}", text.empty() ? "" : ", ", piece->boardPosition.Row,
                               piece->boardPosition.Col, NameOf(move.tileMovement));
        return text;
    }
};

TEST_F(FinderTest, EachShapeGoesToTheFirstRuleThatKnowsIt) {
    for (auto [board, expected] : {
             Case{"RRGRR / GGRGG", ""},
             {"RR#R / RR_R", "Square 00 01 10 11"},
             {"RRR / GGB / GBG", "Points 00 01 02"},
             {"GRB / BRG / GRB", "Points 01 11 21"},
             {"RRR / GRG / BRB", "Cross 00 01 02 11 21"},
             {"GRB / RRR / BRG", "Cross 01 10 11 12 21"},
             {"RRR / RGB / RBG", "L 00 01 02 10 20"},
             {"RRRR / GRGB", "Line4 00 01 02 03"},
             {"RRRR / GRRB", "Line4 00 01 02 03 11 12"},
             {"GRRB / RRRR", "Line4 01 02 10 11 12 13"},    // and so it is from every side
             {"RRRRR / GRGBG", "Line5 00 01 02 03 04"},
             {"RRRGGG", "Points 00 01 02, Points 03 04 05"},
             {"**** / BGBG", ""},                  // lifting balloons form no line,
             {"** / **", "Square 00 01 10 11"},    // but a square
             {"111 / GBG", ""},
         })
        EXPECT_EQ(Found(board), expected) << board;
}

TEST_F(FinderTest, BalloonsMatchByRulesOfTheirOwn) {
    for (auto [board, expected] : {
             Case{"rRR / GGB", "Balloon 00 01 02"},
             {"rrr / GGB", "Balloon 00 01 02"},
             {"rgR / BRR", ""},
             {"rRRR / GGBG", "BalloonWithShape 00 01 02 03"},
             {"rR / RR", "BalloonWithShape 00 01 10 11"},
             {"rRR / RGB / RBG", "BalloonWithShape 00 01 02 10 20"},
             {"rR / RB / RG", "Balloon 00 10 20"},
         })
        EXPECT_EQ(Found(board), expected) << board;
}

TEST_F(FinderTest, TheSwitchOfTheLevelIsReadAtEverySearch) {
    EXPECT_EQ(Found("RR / RR"), "Square 00 01 10 11");
    logic->CurrentBoardData->ConfigLevel()->CombosEnabled = false;
    EXPECT_FALSE(finder->FindMatches(true));

    ShowAtRest("RRRR / RGBG / RBGB");
    logic->CurrentBoardData->ConfigLevel()->CombosEnabled = false;
    finder->FindMatches(true);
    EXPECT_EQ(Describe(finder->matchAdvancedData), "L 00 01 02 03 10 20");    // needs no leave
}

TEST_F(FinderTest, TilesThatAreBusyDontMatch) {
    ShowAtRest("RRR");
    auto& tile = Tile(0, 1);
    for (bool* flag : {&tile.isTileSwitching, &tile.isTileCombining, &tile.isBeingDestroyed}) {
        *flag = true;
        EXPECT_FALSE(finder->FindMatches(true));
        *flag = false;
    }
    EXPECT_TRUE(finder->FindMatches(true));
}

TEST_F(FinderTest, ASearchAroundTilesAddsToWhatWasFound) {
    ShowAtRest("RRR / GBG / GGB / BBB");
    finder->FindMatchesFromTiles({&Tile(0, 0), nullptr}, false);
    finder->FindMatchesFromTiles({&Tile(1, 0), &Tile(0, 1)}, false);
    EXPECT_EQ(Describe(finder->matchAdvancedData), "Points 00 01 02");
    finder->FindMatchesFromTiles({&Tile(3, 1)}, false);
    EXPECT_EQ(Describe(finder->matchAdvancedData), "Points 00 01 02, Points 30 31 32");
}

TEST_F(FinderTest, EveryBoardOfTheLevelIsSearchedInItsOwnSize) {
    ShowAtRest("RRR / GBG / BGB");
    ASSERT_TRUE(finder->FindMatches(true));
    finder->Host().Parent(&The<Scenes>().Add("Aside"));    // so that the level doesn't clear what its boards begin with
    Show("GB");
    EXPECT_FALSE(finder->FindMatches(true));
    Show("GBGBRRR");
    finder->FindMatches(true);
    EXPECT_EQ(Describe(finder->matchAdvancedData), "Points 04 05 06");
}

TEST_F(FinderTest, PossibleMovesAreThoseThatThePlayerMayMake) {
    AddCell('w', 'R', [](Match3BoardPiece& piece) {
        piece.blocker = &piece.Host().Add<Blocker>();
        piece.blocker->blockerUp = true;
    });
    for (auto [board, expected] : {
             Case{"RRG / GBR / YGP", "12 Up"},
             {"RRG / GBw / YGP", ""},
             {"RR# / GBR / YGP", ""},
             {"RR. / GBR / YGP", "12 Up"},
             {"RRGR / GBBY / YGPG", "03 Left"},
             {"RGR / BRY / GBG", "11 Up"},
             {"111 / GBY / YGB", ""},
         }) {
        ShowAtRest(board);
        EXPECT_EQ(Moves(), expected) << board;
        EXPECT_EQ(Moves(), expected) << board << " the second time";
        EXPECT_EQ(Text(), std::ranges::find(board, 'w') == board.end() ? board : Text());
    }
}

TEST_F(FinderTest, ASpecialMovesTowardsItsPartner) {
    ShowAtRest("12 / GB");
    for (auto* tile : {&Tile(0, 0), &Tile(0, 1)}) tile->tileMovedByUser = tile->tileMovedDueToUsersAction = true;
    EXPECT_EQ(Moves(), "00 Right, 01 Left");
}

TEST_F(FinderTest, RemembersTheLastThreeMatches) {
    ShowAtRest("RRR / GGG");
    auto destroy = [&](int row) {
        finder->FindMatchesFromTiles({&Tile(row, 0)}, false);
        Tile(row, 1).isTileSwitching = true;    // which keeps the match from being acted on, but not from being noted
        finder->DestroyAllMatches(false);
        Tile(row, 1).isTileSwitching = false;
        return finder->SameLastMatches();
    };
    EXPECT_EQ((std::vector{destroy(0), destroy(0), destroy(0), destroy(1), destroy(0), destroy(0), destroy(0)}),
              (std::vector{false, false, true, false, false, false, true}));
    EXPECT_FALSE(finder->HasFoundMatches());
    EXPECT_EQ(Text(), "RRR / GGG");
}

}    // namespace game
