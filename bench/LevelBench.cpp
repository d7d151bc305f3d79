#include "content/board/Board.h"
#include "content/board/DataLoader.h"
#include "content/board/Tiles.h"
#include "engine/base/DataAssets.h"
#include "engine/base/Log.h"
#include "level/LevelGameObjectSerializer.h"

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

}    // namespace game
