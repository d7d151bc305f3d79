#include "Random.h"

namespace engine {

// The ranges are worked out here, because the standard distributions differ between libraries.

int Random::Range(int from, int end) {
    if (end <= from) return from;
    auto width = static_cast<std::uint64_t>(static_cast<std::int64_t>(end) - from);
    return static_cast<int>(from + static_cast<std::int64_t>(width * generator() >> 32));
}

float Random::Range(float from, float to) {
    return from + (to - from) * static_cast<float>(generator() / 4294967295.0);
}

}    // namespace engine
