#include "Figure.h"

namespace engine {

static Four InLanes(Vector3 v) { return Four{v.x, v.y, v.z}; }

Figure::Axes::Axes(const Matrix& matrix)
    : right(InLanes(matrix.right)),
      up(InLanes(matrix.up)),
      forward(InLanes(matrix.forward)),
      origin(InLanes(matrix.origin)) {}

// What a place does to the directions that stand upright on a surface: it turns them, and stretching flattens them.
static Matrix NormalsTurn(const Matrix& place) {
    auto shrunk = [](Vector3 axis) { return axis / std::max(axis.SquaredLength(), 1e-12f); };
    return {shrunk(place.right), shrunk(place.up), shrunk(place.forward), {}};
}

void Figure::Pose(const ViewSpace& view, const MeshPart& part, const Mesh& mesh) {
    auto& renderer = *part.renderer;
    float lift = renderer.lift * part.place.up.Length() * depthPerUnit * 0.7f;
    joints.clear();
    for (std::size_t i = 0; i < std::max<std::size_t>(mesh.clay.joints.size(), 1); ++i) {
        Matrix world = renderer.joints.empty() ? part.place : renderer.JointToWorld(i), place = view.toView * world;
        place.origin.z -= lift;
        joints.push_back({Axes(place), Axes(view.toViewer * NormalsTurn(world))});
    }

    auto& corners = mesh.Corners();
    points.resize(corners.size());
    normals.resize(corners.size());
    ViewBounds all;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        auto& corner = corners[i];
        auto placeBy = [&](int joint) {
            return joints[joint].place.Direction(corner.position) + joints[joint].place.origin;
        };
        Four place = placeBy(corner.joint), normal = joints[corner.joint].turn.Direction(corner.normal);
        if (corner.otherShare > 0) {
            place += (placeBy(corner.otherJoint) - place) * corner.otherShare;
            normal += (joints[corner.otherJoint].turn.Direction(corner.normal) - normal) * corner.otherShare;
        }
        Four squares = normal * normal;
        normal /= __builtin_elementwise_sqrt(Four{} + (squares[0] + squares[1] + squares[2] + 1e-12f));
        normals[i] = normal;
        points[i] = {place,
                     std::bit_cast<Four>(Lit(corner.colour, {normal[0], normal[1], normal[2]}, mesh.clay.gloss))};
        all.Add(place);
    }
    if (part.look.ChangesColours())
        for (auto& point : points)
            point.colour = std::bit_cast<Four>(part.look.Changed(std::bit_cast<Colour>(point.colour)));

    bounds = all;
    triangles = mesh.Triangles();
    ribbon.clear();
    isMirrored = Dot(Cross(part.place.right, part.place.up), part.place.forward) < 0;
    wantsOutline = renderer.outline > 0;
}

void Figure::AddSilhouette(float width) {
    wantsOutline = false;
    facesAway.resize(normals.size());
    std::ranges::transform(normals, facesAway.begin(), [](Four normal) { return normal[2] > 0; });
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        if ((facesAway[a] + facesAway[b] + facesAway[c]) % 3 == 0) continue;
        // One corner alone faces the other way. It is made a, and the outline runs between it and the two others.
        if (facesAway[a] == facesAway[c]) std::swap(a, b);
        else if (facesAway[a] == facesAway[b]) std::swap(a, c);
        auto ink = std::bit_cast<Four>(InkBeside(std::bit_cast<Colour>(points[a].colour)));
        AddRibbonEnd(a, b, width, ink);
        AddRibbonEnd(a, c, width, ink);
    }
    Four margin{2 * width, 2 * width};
    bounds = {bounds.least - margin, bounds.most + margin};
}

void Figure::AddRibbonEnd(int from, int to, float width, Four ink) {
    constexpr Four behind{0, 0, 0.03f * depthPerUnit};    // so that the surface covers the ribbon's inner part
    float part = normals[from][2] / (normals[from][2] - normals[to][2]);
    Four place = points[from].place + (points[to].place - points[from].place) * part + behind;
    Four out = (normals[from] + (normals[to] - normals[from]) * part) * Four{1, -1};
    out *= width / std::sqrt(out[0] * out[0] + out[1] * out[1] + 1e-9f);
    ribbon.push_back({place - out * 0.5f, ink});
    ribbon.push_back({place + out * 1.15f, ink});
}

}    // namespace engine
