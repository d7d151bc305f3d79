#include "Curve.h"

namespace engine {

// Brings a time beyond the last key back between the keys.
static float Wrapped(float time, float length, AfterLastKey after) {
    if (time <= length || length <= 0 || after == AfterLastKey::Stay) return std::min(time, length);
    float rounds = std::floor(time / length), rest = time - rounds * length;
    bool isWayBack = after == AfterLastKey::BackAndForth && std::fmod(rounds, 2.0f) == 1;
    return isWayBack ? length - rest : rest;
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    float first = keys.front().time;
    time = first + Wrapped(time - first, keys.back().time - first, after);
    auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin()) return next->value;
    auto& from = *std::prev(next);
    if (next == keys.end()) return from.value;

    float length = next->time - from.time, t = (time - from.time) / length;
    float smooth = t * t * (3 - 2 * t);
    return Mix(from.value, next->value, smooth) + length * t * (1 - t) * (from.slopeOut * (1 - t) - next->slopeIn * t);
}

Curve Curve::Straight(std::vector<Vector2> points) {
    Curve curve;
    for (auto point : points) {
        curve.keys.push_back({point.x, point.y});
        if (curve.keys.size() < 2) continue;
        auto &from = curve.keys.end()[-2], &to = curve.keys.back();
        from.slopeOut = to.slopeIn = (to.value - from.value) / (to.time - from.time);
    }
    return curve;
}

}    // namespace engine
