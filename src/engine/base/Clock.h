#pragma once

#include "DateTime.h"

#include <cstdint>

namespace engine {

// The one clock of the game. Game time stands still within a frame and obeys the scale; real time doesn't.
// It moves only by Advance, so a test owns its time.
class Clock {
public:
    static constexpr double physicsStep = 0.02;

    // In seconds: what is due this soon is due now. Sums of frame times are a little off, and at 60 frames a second
    // 0.3 s have to take 18 frames, never 19.
    static constexpr double tolerance = 1e-5;

    double Now() const { return now; }
    float Delta() const { return static_cast<float>(delta); }
    double RealNow() const { return realNow; }
    float RealDelta() const { return static_cast<float>(realDelta); }
    std::uint64_t Frame() const { return frame; }

    double Scale() const { return scale; }
    void Scale(double value) { scale = value; }

    // The device's date and time of day. Once set, it goes on from there with real time.
    DateTime LocalNow() const;
    void LocalNow(DateTime value);
    // Counts in UTC, so that summer time doesn't make it jump. A date that was set by LocalNow is taken to be in UTC.
    TimeSpan Since1970() const;

    void Advance(double seconds);

private:
    double now = 0, delta = 0;
    double realNow = 0, realDelta = 0;
    double scale = 1;
    std::uint64_t frame = 0;
    DateTime set;    // what LocalNow was set to, less the real time of that moment
    bool isSet = false;
};

}    // namespace engine
