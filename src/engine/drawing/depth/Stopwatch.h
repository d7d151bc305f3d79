#pragma once

#include <ctime>

namespace engine {

// Measures the work of this thread: time that the system gives to others doesn't count.
class Stopwatch {
public:
    double Seconds() const { return Now() - start; }

private:
    static double Now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    }

    double start = Now();
};

}    // namespace engine
