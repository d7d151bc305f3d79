#include "content/Content.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Surface.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/GameFSM.h"
#include "tests/match3/DrawnLevel.h"

#include <benchmark/benchmark.h>

#include <ctime>

namespace game {

// The level screen at 1280 x 720 in software, with a full board of 9 x 9 that has these two specials in its middle.
struct SpecialsScreen {
    explicit SpecialsScreen(std::string_view pair) {
        auto rows = DrawnLevel::Calm(9);
        rows[4].replace(3, 2, pair);
        DrawnLevel level;
        auto& board = level.AddRows(rows);
        board.configLevel->enableBorderManager = true;
        board.winCond = DrawnLevel::TileGoal(TileType::NORMAL, TileColorType::Red, 999);
        level.RefillFromTop();

        PrepareContent();
        The<Random>().Seed(1);
        The<Screen>().Resize({1280, 720});
        The<Scenes>().Load("Playground");
        while (!The<Scenes>().FindFirst<LevelLoader>()) process.RunFrames(1);
        The<Scenes>().FindFirst<LevelLoader>()->levelAsset = level.Text();
        The<Scenes>().FindFirst<GameFSM>()->gameTutorialController = nullptr;
        process.RunFrames(240);
        Frame();
    }

    // Milliseconds of the processor: the machine may have other things to do.
    double Frame() {
        auto start = std::clock();
        process.RunFrame(1 / 60.0);
        The<Drawing>().DrawScenes(surface, {1280, 720}, false);
        return 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    }

    LogCapture log;
    Process process;
    Pixels pixels{1280, 720};
    SoftwareSurface surface{pixels};
};

// Every frame of these seconds after the swap. For two rainbows "p99" has to stay below 5 times DrawTiles/300.
static void Combination(benchmark::State& state, std::string_view pair, int seconds) {
    std::vector<double> frames;
    for (auto _ : state) {
        SpecialsScreen screen(pair);
        auto* board = Match3BoardGameLogic::CurrentBoard();
        if (!board || board->numRows != 9) return state.SkipWithError("the level isn't there");
        Ref dragged = (*board)[4, 3]->Tile();
        Match3BoardGameLogic::Instance()->TileMovementService->TryToMoveTileFromInput(dragged.Get(),
                                                                                      TileMoveDirection::Right);
        for (int frame = 0; frame < 60 * seconds; ++frame) frames.push_back(screen.Frame());
        if (dragged) return state.SkipWithError("the specials haven't combined");
    }
    std::ranges::sort(frames);
    state.counters["median"] = frames[frames.size() / 2];
    state.counters["p99"] = frames[frames.size() * 99 / 100];
}
BENCHMARK_CAPTURE(Combination, TwoRainbows, "oo", 3)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Combination, RainbowAndBomb, "o*", 5)->Iterations(3)->Unit(benchmark::kMillisecond);

}    // namespace game
