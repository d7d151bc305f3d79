#include "LocalService.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace platform {

void LocalService::CheckOutcome() {
    if (!network.reachable) throw Trouble(engine::Failure::Unreachable, "the backend can't be reached");
    if (nextOutcomes.empty()) return;
    auto outcome = nextOutcomes.front();
    nextOutcomes.pop_front();
    if (outcome != engine::Failure::None) throw Trouble(outcome, "this call was set to fail");
}

std::int64_t ServerTime() { return engine::The<engine::Clock>().Since1970().ticks / engine::TimeSpan::ticksPerSecond; }

}    // namespace platform
