#include "Path.h"

namespace engine {

static constexpr int samplesBetweenPoints = 10;

Path::Path(std::vector<Vector3> through) : points(std::move(through)), lengths{0} {
    auto from = points.front();
    for (std::size_t i = 1; i <= (points.size() - 1) * samplesBetweenPoints; ++i) {
        auto to = Smooth(static_cast<float>(i) / samplesBetweenPoints);
        lengths.push_back(lengths.back() + (to - from).Length());
        from = to;
    }
}

Vector3 Path::At(float part) const {
    if (part <= 0) return points.front();
    if (part >= 1 || lengths.back() == 0) return points.back();
    float length = part * lengths.back();
    auto next = std::ranges::upper_bound(lengths, length);
    float from = next[-1], inside = (length - from) / (*next - from);
    return Smooth((static_cast<float>(next - lengths.begin() - 1) + inside) / samplesBetweenPoints);
}

// The curve leaves each point in the direction from the one before to the one after.
Vector3 Path::Smooth(float position) const {
    int last = static_cast<int>(points.size()) - 1, index = std::min(static_cast<int>(position), last);
    auto point = [&](int offset) { return points[static_cast<std::size_t>(std::clamp(index + offset, 0, last))]; };
    Vector3 before = point(-1), from = point(0), to = point(1), after = point(2);
    float t = position - static_cast<float>(index);
    return from +
           ((to - before) + ((before * 2 - from * 5 + to * 4 - after) + (from * 3 - before - to * 3 + after) * t) * t) *
               (t / 2);
}

}    // namespace engine
