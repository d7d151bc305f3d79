#include "engine/drawing/shapes/Solids.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

constexpr Colour red{1, 0, 0}, blue{0, 0, 1};

// Calls `visit` with the three corners of each triangle.
void ForTriangles(const Shape& shape, auto visit) {
    auto mesh = shape.ToMesh();
    auto& indices = mesh->Triangles();
    for (std::size_t i = 0; i < indices.size(); i += 3)
        visit(mesh->Corners()[indices[i]], mesh->Corners()[indices[i + 1]], mesh->Corners()[indices[i + 2]]);
}

float AreaOf(const Shape& shape, Colour colour) {
    float area = 0;
    ForTriangles(shape, [&](auto& a, auto& b, auto& c) {
        if (a.colour == colour && b.colour == colour && c.colour == colour)
            area += Cross(b.position - a.position, c.position - a.position).Length() / 2;
    });
    return area;
}

// A gap, or a triangle that faces inwards, changes the volume that is measured from a point beside the shape.
TEST(Shapes, SolidsAreClosedAndFaceOutwards) {
    const Contour corner{{0, 0}, {0, 2}, {1, 2}, {1, 1}, {2, 1}, {2, 0}};
    const struct {
        const char* name;
        Shape shape;
        float volume;
    } cases[]{
        {"block", Block({1, 2, 3}, red, 0), 6},
        {"bevelled block", Block({1, 1, 1}, red, 0.1f), 0.945f},
        {"beam", Beam({1, 1, 1}, {4, 5, 1}, {0.5f, 0.4f}, red, 0), 1},
        {"slab", Slab(corner, 0.5f, red), 1.5f},
        {"bevelled slab", Slab(CircleContour(1, 48), 1, red, 0.1f), 3.07f},
        {"cylinder", Cylinder(1, 2, red, 48, 0.02f), 2 * pi},
        {"cone", Cone(1, 3, red, 48), pi},
        {"ring", Ring(2, 0.5f, red, {48}, 32), pi * pi},
        {"ball", Ball(1, red, 48), pi * 4 / 3},
        {"pipe", Pipe(Through({{0, 0, 0}, {0, 5, 0}, {0, 10, 0}}), 1, red, 48, 0.0f), pi * 10 / 3},
        {"mirrored", Cone(1, 3, red, 48).Turned({20, 30, 40}).At({3, 0, 0}).Mirrored(), 2 * pi},
        {"squeezed", Ball(1, red, 48).Scaled({3, 0.25f, -1}), pi},
        {"sheared", Block({1, 1, 1}, red, 0).Bent([](Vector3 p) { return p + Vector3{p.y * 2, 0, 0}; }), 1},
        {"repeated", Block({1, 1, 1}, red, 0).At({0, 0, 3}).Around(3).Row(2, {0, 2, 0}).Faceted(), 6},
    };
    for (auto& [name, shape, expected] : cases) {
        float volume = 0, leastAgreement = 1;
        ForTriangles(shape.At({3, 4, 5}), [&](auto& a, auto& b, auto& c) {
            Vector3 out = Cross(b.position - a.position, c.position - a.position);
            volume += Dot(a.position, out) / 6;
            for (auto* one : {&a, &b, &c})
                leastAgreement = std::min(leastAgreement, Dot(one->normal, out / out.Length()));
        });
        EXPECT_NEAR(volume, expected, expected * 0.015f) << name;
        EXPECT_GT(leastAgreement, 0.5f) << name;
    }
}

TEST(Shapes, GroundFacesUpAndCoversItsContourOnce) {
    Contour star = StarContour(5, 2, 0.5f), backwards(star.rbegin(), star.rend());
    float starArea = 5 * std::sin(Radians(36));
    const std::pair<Shape, float> cases[]{
        {Patch(star, red), starArea},
        {Patch(backwards, red), starArea},
        {Patch({{0, 0}, {1, 0}, {2, 0}, {2, 2}, {1, 1}, {0, 2}}, red), 3},
        {Sheet(
             3, 2, [](float x, float z) { return Vector3{x * 2, 0, z}; }, red),
         2},
    };
    for (auto& [shape, area] : cases) {
        EXPECT_NEAR(AreaOf(shape, red), area, 0.001f);
        ForTriangles(shape, [](auto& a, auto& b, auto& c) {
            EXPECT_EQ(Cross(b.position - a.position, c.position - a.position).Unit(), (Vector3{0, 1, 0}));
            EXPECT_EQ(a.normal, (Vector3{0, 1, 0}));
        });
    }
}

TEST(Shapes, StripesHaveSharpBordersAndOtherCornersAreShared) {
    const std::vector<Vector2> wall{{1, 0}, {1, 1}, {1, 4}};
    Shape banded = Lathe(wall, Paint::Bands({red, blue}), {32, 0, 180});
    EXPECT_NEAR(AreaOf(banded, red), pi, 0.01f);
    EXPECT_NEAR(AreaOf(banded, blue), 3 * pi, 0.01f);
    EXPECT_NEAR(AreaOf(Lathe(wall, Paint::Stripes({red, blue}, 8), {32}), blue), 4 * pi, 0.03f);
    EXPECT_EQ(Lathe(wall, red, {32}).ToMesh()->Corners().size(), 3u * 32);
}

}    // namespace
}    // namespace engine
