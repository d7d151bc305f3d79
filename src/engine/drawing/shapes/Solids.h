#pragma once

#include "engine/drawing/shapes/Contours.h"
#include "engine/drawing/shapes/Shape.h"

// The simple shapes that models are put together from. Unless something else is said, their middle is the origin.
namespace engine {

// The colours of a surface made of rows and columns of faces: a single one, or several in turn.
class Paint {
public:
    Paint(Colour colour) : colours{colour} {}
    // Stripes run along a lathed shape's profile or a pipe's path, bands around it. Each is `width` faces wide.
    static Paint Stripes(std::vector<Colour> colours, int width = 1) { return {std::move(colours), width, 0}; }
    static Paint Bands(std::vector<Colour> colours, int width = 1) { return {std::move(colours), 0, width}; }
    static Paint Checks(std::vector<Colour> colours, int width = 1) { return {std::move(colours), width, width}; }

    Colour At(int column, int row) const;

private:
    Paint(std::vector<Colour> colours, int columns, int rows)
        : colours(std::move(colours)),
          columns(columns),
          rows(rows) {}

    std::vector<Colour> colours;
    int columns = 0, rows = 0;    // after which the colour changes; 0: never
};

// ---- Shapes with flat sides

Shape Block(Vector3 size, Colour colour, float bevel = 0.025f);    // 44 triangles; 12 without a bevel
Shape Beam(Vector3 from, Vector3 to, Vector2 widthAndHeight, Colour colour, float bevel = 0.02f);    // width is level
Shape Slab(const Contour& contour, float thickness, Colour colour, float bevel = 0);    // upright, thick along z
Shape Patch(const Contour& contour, Colour colour);                // on the ground and seen from above: its y becomes z
Shape Facet(const std::vector<Vector3>& points, Colour colour);    // flat and convex; seen from both sides

// ---- Round shapes, turned about the y axis

// How much of a full turn a lathed shape takes, in how many faces. Angles are yaws: 0 is along z, 90 along x.
struct Sweep {
    int sides = 16;
    float from = 0, to = 360;
};

// The profile's points are {radius, height}, from the bottom over the outside to the top. Bends of more than 50
// degrees stay sharp.
Shape Lathe(const std::vector<Vector2>& profile, const Paint& paint, Sweep sweep = {});
Shape Cylinder(float radius, float height, const Paint& paint, int sides = 12, float bevel = 0);    // on the origin
Shape Cone(float radius, float height, const Paint& paint, int sides = 12);                         // on the origin
Shape Ring(float radius, float thickness, const Paint& paint, Sweep sweep = {}, int sides = 6);     // both are radii
Shape Ball(float radius, const Paint& paint, int sides = 10);         // about sides x sides triangles
Shape Blob(float radius, Colour colour, int seed, int sides = 10);    // a lumpy ball, another for every seed

// ---- Shapes along a path

Shape Rod(Vector3 from, Vector3 to, float radius, Colour colour, int sides = 6);
// A pipe with closed ends. Its radius changes evenly to `endRadius`, if that is given.
Shape Pipe(const std::vector<Vector3>& path, float radius, const Paint& paint, int sides = 6,
           std::optional<float> endRadius = {});
// A path that bends smoothly through the points, with this many steps from each to the next.
std::vector<Vector3> Through(const std::vector<Vector3>& points, int steps = 3);

// ---- Shapes of any form

// Cloth, a hill, a chute. `across` and `along` run from 0 to 1. If they follow x and z, the sheet faces up.
Shape Sheet(int columns, int rows, const std::function<Vector3(float across, float along)>& point, const Paint& paint);

}    // namespace engine
