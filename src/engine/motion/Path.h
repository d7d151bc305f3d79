#pragma once

#include "engine/base/Math.h"

#include <vector>

namespace engine {

// A smooth line through points (Catmull-Rom), measured so that one can go along it at an even speed.
class Path {
public:
    explicit Path(std::vector<Vector3> points);
    Vector3 At(float part) const;    // of its length

private:
    Vector3 Smooth(float position) const;    // in points from the start

    std::vector<Vector3> points;
    std::vector<float> lengths;    // up to each sample
};

}    // namespace engine
