#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Effects.h"
#include "content/board/MatchRules.h"
#include "content/board/Tiles.h"
#include "data/LevelGame.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/effects/EffectsController.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

// One try at a level of the game, by a player who knows no more than the hints.
struct Try : BoardFixture {
    Try(int level, int seed) {
        The<Random>().Seed(static_cast<std::uint32_t>(seed));
        RegisterBoard();
        RegisterTiles();
        RegisterEffects();
        RegisterGoalsAndLimits();
        AddMatchesFinder(game);
        auto& undoer = game.Add<MatchesUndoer>();
        undoer.respectLevelDesignConfig = true;
        undoer.maxIterations = 10;
        ControllerManager::Instance()->controllers = {&game.Add<MoveController>(), &game.Add<EffectsController>(),
                                                      &hints, &game.Add<BoardShuffleController>()};

        logic->LevelBoardData->Host().DestroyNow();
        logic->boardVisualContainer = &game;
        auto& loader = game.Add<LevelLoader>();
        auto& levels = The<DataAssets>().Load<LevelGameList>("catalogue/levels.json").levels;
        loader.levelPath = "levels/" + std::ranges::find(levels, level, &LevelGame::id)->levelName + ".json";
        loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
        logic->Init();
        logic->SetLevelLoader(loader);
        logic->LoadLevel();
        logic->ShowHideBoard(true);
        logic->StartGame(0);
        RunUntilSettled();
    }
    ~Try() override {
        // A second colour bomb that goes on the same grass.
        while (Logged(LogLevel::Error, "isViewDestroyed")) {}
        TearDown();
    }
    void TestBody() override {}

    bool IsPlaying() const { return logic->Phase() == EndPhase::Playing; }

    // To the end of the level.
    void Play() {
        for (int moves = 0; IsPlaying() && moves < 100; ++moves) {
            MakeMove();
            RunUntilSettled();
            Run(0.5);
        }
        EXPECT_FALSE(IsPlaying()) << Text();
    }

    // Makes a special where that is possible, and else uses one.
    void MakeMove() {
        auto* hint = hints.GetBestPossibleMatch();
        auto* special = FindSpecial();
        if (special && (!hint || hint->match.tiles.size() < 4)) {
            special->RaiseEventTileTap();
            logic->TileMovementService->CountNewMovement();
        } else if (hint)
            logic->TileMovementService->TryToMoveTileFromInput(hint->triggeredTile.Get(), hint->tileMovement);
    }

    DefaultTile* FindSpecial(TileType type = TileType::Count) {
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(true))
            if (auto* tile = dynamic_cast<DestructibleComboTile*>(piece->Tile()))
                if (type == TileType::Count || tile->TileType == type) return tile;
        return nullptr;
    }

    void Swap(BoardCoord from, TileMoveDirection direction) {
        logic->TileMovementService->TryToMoveTileFromInput(&Tile(from.Row, from.Col), direction);
        RunUntilSettled();
    }

    int MovesLeft() { return logic->CurrentLoseCondition()->GetLoseCondLeft(); }

    using BoardFixture::logic;
    PossibleMatchesController& hints = game.Add<PossibleMatchesController>();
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
        EXPECT_EQ(attempt.logic->GetLevelProgress(true), 0) << "there was a match from the beginning";
        attempt.Play();
        if (attempt.logic->Phase() == EndPhase::Won) movesLeft.push_back(attempt.MovesLeft());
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
             Case{2, {3, 3}, TileMoveDirection::Down, TileType::SPECIAL_ROW},
             Case{3, {5, 3}, TileMoveDirection::Up, TileType::SPECIAL_BOMB},
             Case{4, {6, 4}, TileMoveDirection::Left, TileType::SPECIAL_AIRPLANE},
             Case{5, {3, 4}, TileMoveDirection::Down, TileType::SPECIAL_BOMB_COLOR},
         })
        for (int seed = 1; seed <= 5; ++seed) {
            Try attempt(level, seed);
            attempt.Swap(from, direction);
            EXPECT_TRUE(attempt.FindSpecial(special)) << "level " << level << ", seed " << seed;
        }
}

}    // namespace
}    // namespace game
