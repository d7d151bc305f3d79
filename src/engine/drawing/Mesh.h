#pragma once

#include "engine/base/Math.h"

#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace engine {

// A rod with rounded ends between two points, or a ball where they are equal.
struct RoundedPart {
    Vector3 from, to;
    float radius = 0.1f, endRadius = radius;
    Colour colour;
    int joint = 0;          // which of the mesh's joints it moves with
    float blend = 0.05f;    // how far from it the parts before it begin to flow into it
    Vector3 across;         // a unit axis along which it is squeezed, if any
    float squeeze = 1;      // its width along that axis, as a part of what it would be

    float Distance(Vector3 point) const;    // to its surface, roughly; negative inside
};

// What a body is made of: rounded parts that flow into each other, like clay.
struct Clay {
    std::vector<RoundedPart> parts;
    std::vector<RoundedPart> paint;    // colours the surface where it lies inside; later ones cover earlier ones
    std::vector<Vector3> joints;       // where they are at rest, all unturned; none: everything moves with the object
    float detail = 0.05f;              // the length of a triangle's side
    float gloss = 0;

    float Distance(Vector3 point) const;    // to the surface, roughly; negative inside
    Vector3 Normal(Vector3 point) const;
};

// A body as triangles. Those of clay are made when it is first seen.
class Mesh {
public:
    struct Corner {
        Vector3 position, normal;
        Colour colour;
        int joint = 0, otherJoint = 0;
        float otherShare = 0;    // how far it follows the other joint
    };

    struct Skin {
        std::vector<Corner> corners;
        std::vector<int> triangles;    // three corners each; Cross(b - a, c - a) points outwards
    };

    struct Extent {
        Vector3 least, most;
    };

    explicit Mesh(Clay clay) : clay(std::move(clay)) {}
    explicit Mesh(Skin skin) : skin(std::move(skin)) {}

    const std::vector<Corner>& Corners() const { return Made().corners; }
    const std::vector<int>& Triangles() const { return Made().triangles; }    // three corners each
    const Extent& Bounds() const;    // at rest; of clay a little too wide, and known without its triangles

    const Clay clay;    // without parts where the triangles were given

private:
    const Skin& Made() const;
    Corner CornerAt(Vector3 point) const;

    mutable std::optional<Skin> skin;
    mutable std::optional<Extent> bounds;
};

// Rods from point to point that form one bent tube, thinning evenly from the first radius to the last.
std::vector<RoundedPart> Tube(std::span<const Vector3> points, RoundedPart pattern);

}    // namespace engine
