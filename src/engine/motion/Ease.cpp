#include "Ease.h"

#include "engine/base/Math.h"

#include <array>

namespace engine {

// The "In" form of each family, in the order of the enumeration; "Out" and "InOut" are made of it.
static constexpr std::array<float (*)(float), 7> waysIn{
    [](float t) { return 1 - std::cos(t * pi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) { return std::exp2(10 * (t - 1)) * std::cos((1 - t) * pi * 20 / 3); },
    [](float t) {
        // Parabolas between the times at which the ball touches the ground, each half as wide as the next.
        float end = 1 / 11.0f, width = end;
        while (t > end) end += width *= 2;
        float fromTop = (t - (end - width / 2)) * 2.75f, halfWidth = width / 2 * 2.75f;
        return halfWidth * halfWidth - fromTop * fromTop;
    },
};

float Eased(Ease ease, float part) {
    if (part <= 0) return 0;
    if (part >= 1) return 1;
    auto index = static_cast<std::size_t>(ease) - 1;
    if (index >= waysIn.size() * 3) return part;
    auto in = waysIn[index / 3];
    switch (index % 3) {
    case 0: return in(part);
    case 1: return 1 - in(1 - part);
    default: return part < 0.5f ? in(2 * part) / 2 : 1 - in(2 - 2 * part) / 2;
    }
}

}    // namespace engine
