#pragma once

#include "engine/drawing/depth/MeshPart.h"
#include "engine/drawing/depth/ViewSpace.h"

namespace engine {

// A mesh in view space, posed and lit: ready to be drawn. One figure serves many meshes in turn, to keep its memory.
class Figure {
public:
    struct Point {
        Four place, colour;
    };

    // The mesh is the part's own or a coarser one, and must outlast the drawing.
    void Pose(const ViewSpace& view, const MeshPart& part, const Mesh& mesh);
    // Lays a ribbon of ink along the line where its surface turns away from the viewer, this many units wide.
    void AddSilhouette(float width);

    std::vector<Point> points;
    std::span<const int> triangles;
    std::vector<Point> ribbon;    // four points for each piece of it: inner and outer of one end, then of the other
    ViewBounds bounds;
    bool isMirrored = false;    // so that its triangles run the other way round
    bool wantsOutline = true;

private:
    // A matrix in lanes.
    struct Axes {
        explicit Axes(const Matrix& matrix);
        Four Direction(Vector3 v) const { return right * v.x + up * v.y + forward * v.z; }
        Four right, up, forward, origin;
    };
    struct Joint {
        Axes place, turn;
    };
    void AddRibbonEnd(int from, int to, float width, Four ink);

    std::vector<Joint> joints;
    std::vector<Four> normals;    // along the viewer's axes
    std::vector<std::uint8_t> facesAway;
};

}    // namespace engine
