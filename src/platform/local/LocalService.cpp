#include "LocalService.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

#include <ctime>

namespace platform {

void LocalService::CheckOutcome() {
    if (!network.reachable) throw Trouble(engine::Failure::Unreachable, "the backend can't be reached");
    if (nextOutcomes.empty()) return;
    auto outcome = nextOutcomes.front();
    nextOutcomes.pop_front();
    if (outcome != engine::Failure::None) throw Trouble(outcome, "this call was set to fail");
}

std::int64_t ServerTime() {
    auto now = engine::The<engine::Clock>().LocalNow();
    std::tm local{};
    local.tm_year = now.Year() - 1900;
    local.tm_mon = now.Month() - 1;
    local.tm_mday = now.Day();
    local.tm_hour = now.Hour();
    local.tm_min = now.Minute();
    local.tm_sec = now.Second();
    local.tm_isdst = -1;
    return std::mktime(&local);
}

}    // namespace platform
