#include "Curve.h"

namespace engine {

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin()) return next->value;
    auto& from = *std::prev(next);
    if (next == keys.end()) return from.value;

    float length = next->time - from.time, t = (time - from.time) / length;
    float smooth = t * t * (3 - 2 * t);
    return Mix(from.value, next->value, smooth) + length * t * (1 - t) * (from.slopeOut * (1 - t) - next->slopeIn * t);
}

}    // namespace engine
