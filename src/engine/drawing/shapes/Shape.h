#pragma once

#include "engine/drawing/Mesh.h"

#include <functional>
#include <initializer_list>
#include <memory>

namespace engine {

// Coloured triangles on their way to a mesh. Solids.h makes the simple ones; each operation answers a changed shape,
// and a list of shapes is a shape, so that a model reads as its description:
//
//     Shape leg = Rod({0.2f, 0, 0}, {0.15f, 0.5f, 0}, 0.04f, wood);
//     auto stool = Shape{leg.Around(3), Cylinder(0.3f, 0.08f, red).At({0, 0.5f, 0})}.ToMesh();
class Shape {
public:
    Shape() = default;
    Shape(std::initializer_list<Shape> parts);
    Shape& operator+=(const Shape& part);

    // Placing, always about the origin: scale first, then turn, then move.
    Shape Scaled(this Shape shape, Vector3 factors);    // a negative factor mirrors
    Shape Scaled(this Shape shape, float factor);
    Shape Turned(this Shape shape, Vector3 degrees);     // as Rotation::Of
    Shape Aimed(this Shape shape, Vector3 direction);    // what pointed up points there
    Shape At(this Shape shape, Vector3 position);
    Shape Placed(this Shape shape, const Matrix& place);
    Shape Bent(this Shape shape, const std::function<Vector3(Vector3)>& move);    // moves corners by a smooth function

    // Repeating.
    Shape Mirrored(Vector3 factors = {-1, 1, 1}) const;    // itself and its mirror image
    Shape Around(int count, float degrees = 360) const;    // turned about y, each `degrees / count` further
    Shape Row(int count, Vector3 step) const;              // the row's middle is where the shape was

    // Changing the surface.
    Shape Painted(this Shape shape, Colour colour);
    Shape Painted(this Shape shape, const std::function<Colour(Vector3, Colour)>& paint);    // each corner
    Shape Shaded(this Shape shape, Colour lowest);    // multiplies its colours: fully at its foot, not at its top
    Shape Faceted(this Shape shape);                  // every triangle flat, as on a rock
    Shape Bright(this Shape shape);                   // lit as if all of it faced up, until it is tilted: lamps, spray
    Shape InsideOut(this Shape shape);
    Shape TwoSided() const;

    // A flat convex polygon that faces where its corners' normals point. Parts of it without an area are left out.
    void AddFace(std::span<const Mesh::Corner> face);

    float Top() const;    // the height of its highest corner, or 0
    std::shared_ptr<const Mesh> ToMesh() const;

private:
    void ReverseTriangles();

    std::vector<Mesh::Corner> corners;
    std::vector<int> triangles;
};

}    // namespace engine
