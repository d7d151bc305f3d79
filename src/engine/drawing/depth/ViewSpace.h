#pragma once

#include "engine/drawing/Lanes.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Surface.h"

namespace engine {

// How far something is from the viewer, in small steps.
using Depth = std::int16_t;
inline constexpr Depth noDepth = 30000;    // where nothing is; what lies farther isn't seen
inline constexpr float depthPerUnit = 512;

// An upright box in view space; at first it holds nothing.
struct ViewBounds {
    void Add(Four point) { least = Least(least, point), most = Most(most, point); }
    void Add(const ViewBounds& other) { least = Least(least, other.least), most = Most(most, other.most); }
    bool Meets(const ViewBounds& other) const {    // on the picture, at whatever depth
        return least[0] <= other.most[0] && other.least[0] <= most[0] && least[1] <= other.most[1] &&
               other.least[1] <= most[1];
    }

    // The scale is in pixels for each unit.
    static ViewBounds Of(Box pixels, float scale);
    Box InPixels(float scale) const;

    Four least = Four{} + 1e9f, most = Four{} - 1e9f;
};

// The world as it is seen from one direction: x to the right and y downwards in units, z as a depth. It stays the same
// while the camera moves and zooms.
//
// For a viewer who looks down, depth is counted from the level y = 0 and not from the camera. So 16 bits are enough for
// a world of any width, and a depth also tells how high something is.
class ViewSpace {
public:
    ViewSpace(Rotation viewer, bool withGround);
    bool operator==(const ViewSpace& other) const;

    bool HasGround() const { return hasGround; }    // there is some, and it is seen from above
    Four Point(Vector3 world) const;
    Four ShadowOf(Four point) const { return point + shadowPerDepth * Most(groundDepth - point[2], 0.0f); }
    ViewBounds Bounds(const Mesh::Extent& extent, const Matrix& place) const;
    ViewBounds WithShadow(ViewBounds bounds) const;

    Matrix toViewer;    // turns directions of the world to the viewer's axes
    Matrix toView;

private:
    bool hasGround = false;
    float groundDepth = 0;
    Four shadowPerDepth{};    // how far a shadow falls for each step of depth above the ground
};

}    // namespace engine
