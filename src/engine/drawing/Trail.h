#pragma once

#include "engine/drawing/Visual.h"

#include <deque>
#include <vector>

namespace engine {

// A ribbon that follows its moving object.
class Trail : public Visual {
public:
    double seconds = 0.5;    // for which a piece of it stays
    float width = 0.2f;
    std::vector<float> widths{1, 0};                  // from the object to the end, evenly spaced
    std::vector<Colour> colours{{}, {1, 1, 1, 0}};    // evenly spaced from the object to the end

    void Clear() { points.clear(); }

    void OnDisable() override { Clear(); }
    void OnLateFrame() override;
    void Draw(Painter& painter) const override;

private:
    struct Point {
        Vector3 position;
        double time;
    };
    std::deque<Point> points;    // the newest first
};

}    // namespace engine
