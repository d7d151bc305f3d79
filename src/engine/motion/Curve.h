#pragma once

#include "engine/base/Math.h"
#include "engine/base/Record.h"

#include <vector>

namespace engine {

// A value at a time, and how steeply the curve arrives there and leaves.
struct CurveKey {
    float time = 0, value = 0;
    float slopeIn = 0, slopeOut = 0;

    static Members Fields(auto list) {
        return list(Field("time", &CurveKey::time), Field("value", &CurveKey::value),
                    Field("slopeIn", &CurveKey::slopeIn), Field("slopeOut", &CurveKey::slopeOut));
    }
};

enum class AfterLastKey { Stay, Repeat, BackAndForth };

// A value that changes smoothly from key to key. Before the first key it has that one's value.
struct Curve {
    std::vector<CurveKey> keys;    // in the order of their times
    AfterLastKey after = AfterLastKey::Stay;

    float At(float time) const;

    // Straight lines between the points, each a time and a value.
    static Curve Straight(std::vector<Vector2> points);

    static Members Fields(auto list) { return list(Field("keys", &Curve::keys), Field("after", &Curve::after)); }
};

}    // namespace engine
