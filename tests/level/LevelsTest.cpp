#include "data/LevelGame.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "tests/match3/PlayedLevel.h"

namespace game {
namespace {

std::string TextOfLevel(int number) {
    Process process;
    auto& levels = The<DataAssets>().Load<LevelGameList>("catalogue/levels.json").levels;
    return ReadAsset("levels/" + std::ranges::find(levels, number, &LevelGame::id)->levelName + ".json").value();
}

// One try at a level of the game, by a player who knows no more than the hints.
struct Try : PlayedLevel {
    Try(int level, std::uint32_t seed) : PlayedLevel(TextOfLevel(level), level, seed) {
        EXPECT_TRUE(RunUntilSettled());
    }
    ~Try() {
        for (auto& line : log.lines) EXPECT_LT(line.level, LogLevel::Error) << line.text;
    }

    // To the end of the level.
    void Play() {
        for (int moves = 0; IsPlaying() && moves < 100; ++moves) {
            MakeMove();
            ASSERT_TRUE(RunUntilSettled());
        }
        EXPECT_FALSE(IsPlaying()) << Board().ToString();
    }

    // Makes a special where that is possible, and else uses one.
    void MakeMove() {
        auto* hint = Moves().GetBestPossibleMatch();
        auto* special = FindSpecial();
        if (special && (!hint || hint->match.tiles.size() < 4)) Tap(*special);
        else if (hint) Drag(*hint->triggeredTile, hint->tileMovement);
    }

    DefaultTile* FindSpecial(TileType type = TileType::Count) {
        for (auto* piece : Board().GetAllPieces(true))
            if (auto* tile = dynamic_cast<DestructibleComboTile*>(piece->Tile()))
                if (type == TileType::Count || tile->TileType == type) return tile;
        return nullptr;
    }

    void Swap(BoardCoord from, TileMoveDirection direction) {
        Drag(*Board()[from]->Tile(), direction);
        RunUntilSettled();
    }

    int MovesLeft() { return logic.CurrentLoseCondition()->GetLoseCondLeft(); }
};

struct LevelsTest : testing::TestWithParam<int> {};

// A win within five tries is enough here. To balance the moves of a level, look at more of them:
//
//     TRIES=30 build/test/test_level --gtest_filter='*CanBeWonByHints/6'
TEST_P(LevelsTest, CanBeWonByHints) {
    auto* wanted = std::getenv("TRIES");
    int tries = wanted ? std::atoi(wanted) : 5;
    std::vector<int> movesLeft;
    for (int seed = 1; seed <= tries && (wanted || movesLeft.empty()); ++seed) {
        Try attempt(GetParam(), seed);
        EXPECT_EQ(attempt.logic.GetLevelProgress(true), 0) << "there was a match from the beginning";
        attempt.Play();
        if (attempt.logic.Phase() == EndPhase::Won) movesLeft.push_back(attempt.MovesLeft());
    }
    EXPECT_FALSE(movesLeft.empty());
    if (wanted)
        std::cout << movesLeft.size() << " won, with so many moves left: " << testing::PrintToString(movesLeft) << "\n";
}

INSTANTIATE_TEST_SUITE_P(, LevelsTest, testing::Range(1, 11), testing::PrintToStringParamName());

TEST(FirstLevelsTest, OfferTheSpecialThatIsNewWithTheFirstMove) {
    struct Case {
        int level;
        BoardCoord from;
        TileMoveDirection direction;
        TileType special;
    };
    for (auto& [level, from, direction, special] : {
             Case{2, {6, 4}, TileMoveDirection::Left, TileType::SPECIAL_COLUMN},
             Case{3, {7, 2}, TileMoveDirection::Right, TileType::SPECIAL_BOMB},
             Case{4, {7, 5}, TileMoveDirection::Left, TileType::SPECIAL_AIRPLANE},
             Case{5, {6, 4}, TileMoveDirection::Down, TileType::SPECIAL_BOMB_COLOR},
         })
        for (int seed = 1; seed <= 5; ++seed) {
            Try attempt(level, seed);
            attempt.Swap(from, direction);
            EXPECT_TRUE(attempt.FindSpecial(special)) << "level " << level << ", seed " << seed;
        }
}

}    // namespace
}    // namespace game
