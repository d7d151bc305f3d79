#pragma once

#include <cstdint>
#include <cstring>

namespace engine {

// Numbers that the processor works on side by side, whichever processor it is. A comparison gives -1 in the lanes where
// it holds and 0 in the others, and `a ? b : c` chooses lane by lane.
using Four = float __attribute__((vector_size(16)));
using FourInts = std::int32_t __attribute__((vector_size(16)));
using EightShorts = std::int16_t __attribute__((vector_size(16)));

template<class Lanes> Lanes LoadLanes(const void* from) {
    Lanes lanes;
    std::memcpy(&lanes, from, sizeof lanes);
    return lanes;
}
template<class Lanes> void StoreLanes(Lanes lanes, void* to) { std::memcpy(to, &lanes, sizeof lanes); }

template<class Lanes> Lanes Least(Lanes a, Lanes b) { return a < b ? a : b; }
template<class Lanes> Lanes Most(Lanes a, Lanes b) { return a > b ? a : b; }
inline Four Clamped(Four value, float least, float most) { return Least(Most(value, Four{} + least), Four{} + most); }
inline FourInts Truncated(Four value) { return __builtin_convertvector(value, FourInts); }

}    // namespace engine
