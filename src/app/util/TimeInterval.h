#pragma once

#include "data/Engine.h"
#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/base/Record.h"

namespace game {

// How long to wait between two idle animations, in seconds.
struct TimeInterval {
    float random() const { return The<Random>().Range(min, max); }

    float min = 1;
    float max = 5;
    static Members Fields(auto list) { return Named<&TimeInterval::min, &TimeInterval::max>(list); }
};

// How long to wait between two idle animations, and how long each of them goes on, in seconds.
struct TimeIntervalWithDuration {
    float randomEntry() const { return The<Random>().Range(min, max); }
    float randomLoopDuration() const { return The<Random>().Range(minDurationLoop, maxDurationLoop); }

    float min = 1;
    float max = 5;
    float minDurationLoop = 5;
    float maxDurationLoop = 12;
    static Members Fields(auto list) {
        using T = TimeIntervalWithDuration;
        return Named<&T::min, &T::max, &T::minDurationLoop, &T::maxDurationLoop>(list);
    }
};

}    // namespace game
