#include "Clock.h"

#include <chrono>

namespace engine {

DateTime Clock::LocalNow() const {
    if (isSet) return set + TimeSpan::FromSeconds(realNow);
    auto ticks = Since1970().ticks;
    return DateTime::FromUnixSeconds(ticks / TimeSpan::ticksPerSecond) + TimeSpan{ticks % TimeSpan::ticksPerSecond};
}

TimeSpan Clock::Since1970() const {
    if (isSet) return LocalNow() - DateTime::Of(1970, 1, 1);
    std::chrono::nanoseconds passed = std::chrono::system_clock::now().time_since_epoch();
    return {passed.count() / 100};
}

void Clock::LocalNow(DateTime value) {
    set = value - TimeSpan::FromSeconds(realNow);
    isSet = true;
}

void Clock::Advance(double seconds) {
    realDelta = seconds;
    realNow += seconds;
    delta = seconds * scale;
    now += delta;
    ++frame;
}

}    // namespace engine
