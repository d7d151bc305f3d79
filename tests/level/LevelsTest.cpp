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

// One try at a level by a player who goes by the hints, and uses specials as soon as there is nothing better to make.
struct Try : BoardFixture {
    Try(const LevelGame& level, std::uint32_t seed) {
        The<Random>().Seed(seed);
        RegisterBoard();
        RegisterTiles();
        RegisterEffects();
        RegisterGoalsAndLimits();
        game.Add<MatchesUndoer>();
        AddMatchesFinder(game);
        ControllerManager::Instance()->controllers = {&game.Add<MoveController>(), &game.Add<EffectsController>(), &moves,
                                                      &game.Add<BoardShuffleController>()};
        BoardShuffleController::MovesDone = 0;
        auto count = [this] {
            ++BoardShuffleController::MovesDone;
            ++movesMade;
        };
        events += logic->TileMovementService->OnCountNewMovement.Subscribe(count);
        events += logic->TileMovementService->OnCurrentLoseCondition.Subscribe(count);
        events += logic->OnWinFinished.Subscribe([this] { isWon = true; });
        events += logic->OnLoseFinished.Subscribe([this] { isLost = true; });

        logic->LevelBoardData->Host().DestroyNow();
        logic->boardVisualContainer = &game;
        auto& loader = game.Add<LevelLoader>();
        loader.levelPath = "levels/" + level.levelName + ".json";
        loader.readLevel = LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText;
        logic->Init();
        logic->SetLevelLoader(loader);
        logic->LoadLevel();
        logic->ShowHideBoard(true);
        logic->StartGame(0);
    }

    void TestBody() override {
        RunUntilSettled();
        startsAtRest = logic->GetLevelProgress(true) == 0;
        while (!isWon && !isLost && !HasFailure()) {
            int before = movesMade;
            MakeMove();
            RunUntilSettled();
            for (int frame = 0; frame < 30; ++frame) process.RunFrame(1 / 60.0);
            if (movesMade == before && !isWon && !isLost && ++idle > 5) { printf("L? stuck %s moves %zu\n", Text().c_str(), moves.FindPossibleMatches().size()); for (auto& line : log.lines) printf("L %s\n", line.text.c_str()); return; }
        }
        while (Logged(LogLevel::Error, "isViewDestroyed")) {}
        TearDown();
    }

    // Moves that make a special go first, then those that use one.
    void MakeMove() {
        auto& service = *logic->TileMovementService;
        auto* hint = moves.GetBestPossibleMatch();
        DefaultTile* special = nullptr;
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(true))
            if (auto* tile = dynamic_cast<DestructibleComboTile*>(piece->Tile())) special = tile;
        if (special && (!hint || hint->match.tiles.size() < 4)) {
            special->RaiseEventTileTap();
            service.CountNewMovement();
        } else if (hint) service.TryToMoveTileFromInput(hint->triggeredTile.Get(), hint->tileMovement);
    }

    std::string Summary() {
        auto* limit = logic->CurrentLoseCondition();
        (void)limit; return " " + std::to_string(movesMade) +
               (isWon ? "" : "x" + std::to_string(int(logic->GetLevelProgress(true)))) + (startsAtRest ? "" : "!");
    }

    PossibleMatchesController& moves = game.Add<PossibleMatchesController>();
    bool isWon = false, isLost = false, startsAtRest = false;
    int movesMade = 0, idle = 0;
    Connections events;
};

static std::vector<LevelGame> ReadCatalogue() {
    Process process;
    return The<DataAssets>().Load<LevelGameList>("catalogue/levels.json").levels;
}

TEST(LevelsTest, CanBeWonByHints) {
    int tries = std::getenv("TRIES") ? std::atoi(std::getenv("TRIES")) : 3;
    int only = std::getenv("LEVEL") ? std::atoi(std::getenv("LEVEL")) : 0;
    for (auto& level : ReadCatalogue()) {
        if (only && level.id != only) continue;
        int won = 0;
        std::string line;
        for (int seed = 1; seed <= tries; ++seed) {
            Try attempt(level, seed);
            attempt.TestBody();
            won += attempt.isWon;
            line += attempt.Summary();
        }
        printf("L%d won %d/%d, moves left%s\n", level.id, won, tries, line.c_str());
        fflush(stdout);
    }
}

}    // namespace
}    // namespace game
