#pragma once

#include "engine/base/Event.h"

namespace engine {

// While it exists, the system gets back what a scene that has gone was using. Left to itself the allocator keeps all
// that is freed for later: the whole yard throughout a level. Tests go without, since making things anew takes time.
class MemoryReturn {
public:
    static constexpr int framesAfterScene = 2;    // in that frame even a full yard, made in parts, has little to do

    MemoryReturn();

    static inline Event<> OnReturning;    // whoever keeps something large for later lets go of it

private:
    void CountFrame();

    int framesToWait = 0;
    Connections connections;
};

}    // namespace engine
