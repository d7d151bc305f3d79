#include "ViewSpace.h"

#include "engine/drawing/Shading.h"

namespace engine {

ViewBounds ViewBounds::Of(Box pixels, float scale) {
    auto point = [&](int x, int y) { return Four{static_cast<float>(x), static_cast<float>(y)} / scale; };
    return {point(pixels.left, pixels.top), point(pixels.right, pixels.bottom)};
}

Box ViewBounds::InPixels(float scale) const {
    return Box::Around(Vector2(least[0], least[1]) * scale, Vector2(most[0], most[1]) * scale);
}

ViewSpace::ViewSpace(Rotation viewer, bool withGround) : toViewer(Matrix::Of({}, viewer.Inverse(), {1, 1, 1})) {
    toView = Matrix{{1, 0, 0}, {0, -1, 0}, {0, 0, depthPerUnit}, {}} * toViewer;
    float steepness = -toViewer.up.z;
    if (steepness < 0.2f) return;

    float depthPerHeight = depthPerUnit / steepness;
    toView.right.z = toView.forward.z = 0;
    toView.up.z = -depthPerHeight;
    Vector3 sun = viewer * toLight;
    hasGround = withGround && sun.y > 0.2f;
    if (!hasGround) return;

    constexpr float lowestSeen = -0.02f;
    groundDepth = toView.origin.z = noDepth + lowestSeen * depthPerHeight;
    Vector3 fall = toView.Direction(-sun / sun.y) / depthPerHeight;
    shadowPerDepth = Four{fall.x, fall.y, fall.z};
}

bool ViewSpace::operator==(const ViewSpace& other) const {
    return toViewer.right == other.toViewer.right && toViewer.up == other.toViewer.up && hasGround == other.hasGround;
}

Four ViewSpace::Point(Vector3 world) const {
    auto [x, y, z] = toView.Point(world);
    return Four{x, y, z};
}

ViewBounds ViewSpace::Bounds(const Mesh::Extent& extent, const Matrix& place) const {
    Four centre = Point(place.Point((extent.least + extent.most) / 2)), reach{};
    Vector3 half = (extent.most - extent.least) / 2;
    for (Vector3 side : {place.right * half.x, place.up * half.y, place.forward * half.z}) {
        auto [x, y, z] = toView.Direction(side);
        reach += Four{std::abs(x), std::abs(y), std::abs(z)};
    }
    return {centre - reach, centre + reach};
}

ViewBounds ViewSpace::WithShadow(ViewBounds bounds) const {
    Four longest = ShadowOf(bounds.least) - bounds.least;
    bounds.Add({bounds.least + longest, bounds.most + longest});
    return bounds;
}

}    // namespace engine
