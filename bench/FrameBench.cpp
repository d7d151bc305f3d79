#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

#include <benchmark/benchmark.h>

namespace engine {

struct Idle : Component {};

// What 500 components cost that have nothing to do.
static void FrameOverIdleComponents(benchmark::State& state) {
    Process process;
    for (int i = 0; i < 500; ++i) The<Scenes>().Add("idle").Add<Idle>();
    process.RunFrames(2);
    for (auto _ : state) process.RunFrame(1 / 60.0);
}
BENCHMARK(FrameOverIdleComponents)->Unit(benchmark::kMicrosecond);

}    // namespace engine
