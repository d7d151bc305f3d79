#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Tiles.h"
#include "content/Content.h"
#include "engine/base/DataAssets.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "level/LevelGameObjectSerializer.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

#include <benchmark/benchmark.h>

namespace game {

// From the text to the cells of the first level, which has 8 x 8 of them. It has to stay below 10 ms.
static void LoadLevel(benchmark::State& state) {
    LogCapture log;
    Process process;
    RegisterBoard();
    RegisterTiles();
    RegisterGoalsAndLimits();
    auto text = ReadAsset("levels/L001.json").value();
    for (auto _ : state)
        LevelGameObjectSerializer::DeserializeLevelDataOrBoardDataToGameObjectFromStringText(text)->DestroyNow();
}
BENCHMARK(LoadLevel)->Unit(benchmark::kMillisecond);

// The level screen while nothing happens on it, without drawing. It has to stay below 30 µs.
static void SettledLevelFrame(benchmark::State& state) {
    LogCapture log;
    Process process;
    PrepareContent();
    The<Scenes>().Load("Playground");
    process.RunFrames(600);
    if (!Match3BoardGameLogic::CurrentBoard() || !Match3BoardGameLogic::IsBoardStable())
        state.SkipWithError("no level is at rest");
    for (auto _ : state) process.RunFrame(1 / 60.0);
}
BENCHMARK(SettledLevelFrame)->Unit(benchmark::kMicrosecond);

}    // namespace game
