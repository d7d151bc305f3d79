#include "Solids.h"

namespace engine {
namespace {

float Share(int part, int whole) { return static_cast<float>(part) / static_cast<float>(whole); }

// Adds a face between every four neighbours of a grid. `cornerAt` is told the corner's column and row, and the row of
// the face that it is wanted for.
template<class CornerAt> Shape Quilt(int columns, int rows, const Paint& paint, CornerAt cornerAt) {
    Shape shape;
    for (int row = 0; row < rows; ++row) {
        std::array<Mesh::Corner, 4> face{{{}, cornerAt(0, row, row), cornerAt(0, row + 1, row), {}}};
        for (int column = 0; column < columns; ++column) {
            face = {face[1], cornerAt(column + 1, row, row), cornerAt(column + 1, row + 1, row), face[2]};
            for (auto& corner : face) corner.colour = paint.At(column, row);
            shape.AddFace(face);
        }
    }
    return shape;
}

// The direction to the right of the way between two points: outwards on an outline that runs counter-clockwise.
Vector2 RightOf(Vector2 from, Vector2 to) { return Vector2{to.y - from.y, from.x - to.x}.Unit(); }

// The normal of an edge where it meets its neighbour: halfway between both, unless the bend is sharp.
Vector2 NormalAtBend(Vector2 own, Vector2 neighbour) {
    constexpr float sharp = 0.64f;    // the cosine of 50 degrees
    return Dot(own, neighbour) < sharp ? own : (own + neighbour).Unit();
}

Shape LatheWith(const std::vector<Vector2>& profile, const Paint& paint, Sweep sweep,
                const std::function<Vector2(int point, int edge)>& normalAt) {
    return Quilt(sweep.sides, static_cast<int>(profile.size()) - 1, paint, [&](int column, int row, int edge) {
        float angle = Radians(Mix(sweep.from, sweep.to, Share(column, sweep.sides)));
        auto turned = [&](Vector2 v) { return Vector3{v.x * std::sin(angle), v.y, v.x * std::cos(angle)}; };
        return Mesh::Corner{turned(profile[row]), turned(normalAt(row, edge))};
    });
}

// The contour as a face in the plane of x and y, seen from where z is positive.
Shape Filled(const Contour& contour, Colour colour) {
    Shape shape;
    auto corner = [&](int index) { return Mesh::Corner{contour[index], {0, 0, 1}, colour}; };
    for (auto [a, b, c] : Triangulate(contour)) shape.AddFace(std::array{corner(a), corner(b), corner(c)});
    return shape;
}

}    // namespace

Colour Paint::At(int column, int row) const {
    int turn = (columns > 0 ? column / columns : 0) + (rows > 0 ? row / rows : 0);
    return colours[static_cast<std::size_t>(turn) % colours.size()];
}

// ---- Shapes with flat sides

// Each of the box's corners is cut into three, one on each of its sides, and lit as that side is: the bevels between
// them look round.
Shape Block(Vector3 size, Colour colour, float bevel) {
    static constexpr std::array<Vector3, 3> axes{{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}};
    bevel = std::min({bevel, size.x / 2, size.y / 2, size.z / 2});
    Vector3 core = size / 2 - Vector3{bevel, bevel, bevel};
    auto on = [&](Vector3 side, Vector3 corner) { return Mesh::Corner{core * corner + side * bevel, side, colour}; };

    Shape block;
    for (std::size_t axis = 0; axis < 3; ++axis) {
        Vector3 along = axes[(axis + 1) % 3], other = axes[(axis + 2) % 3];
        for (Vector3 side : {axes[axis], -axes[axis]}) {
            block.AddFace(std::array{on(side, side - along - other), on(side, side + along - other),
                                     on(side, side + along + other), on(side, side - along + other)});
            if (bevel <= 0) continue;
            for (Vector3 next : {along, -along}) {
                Vector3 edge = side + next;
                block.AddFace(std::array{on(side, edge - other), on(side, edge + other), on(next, edge + other),
                                         on(next, edge - other)});
                if (axis > 0) continue;
                for (Vector3 third : {other, -other})
                    block.AddFace(std::array{on(side, edge + third), on(next, edge + third), on(third, edge + third)});
            }
        }
    }
    return block;
}

Shape Beam(Vector3 from, Vector3 to, Vector2 widthAndHeight, Colour colour, float bevel) {
    Vector3 size{widthAndHeight.x, (to - from).Length(), widthAndHeight.y};
    return Block(size, colour, bevel).Aimed(to - from).At((from + to) / 2);
}

Shape Slab(const Contour& contour, float thickness, Colour colour, float bevel) {
    Contour edge = contour, face;
    if (SignedArea(edge) < 0) std::ranges::reverse(edge);
    int count = static_cast<int>(edge.size());
    auto outOf = [&](int side) { return RightOf(edge[(side + count) % count], edge[(side + 1) % count]); };
    for (int i = 0; i < count; ++i) face.push_back(edge[i] - (outOf(i - 1) + outOf(i)).Unit() * bevel);

    float front = thickness / 2, rim = std::max(front - bevel, 0.0f);
    Shape half = Filled(face, colour).At({0, 0, front}), wall;
    for (int i = 0; i < count; ++i) {
        int next = (i + 1) % count;
        auto onWall = [&](int point, float z) {
            Vector2 normal = NormalAtBend(outOf(i), outOf(point == i ? i - 1 : next));
            return Mesh::Corner{{edge[point].x, edge[point].y, z}, normal, colour};
        };
        auto onFace = [&](int point) { return Mesh::Corner{{face[point].x, face[point].y, front}, {0, 0, 1}, colour}; };
        wall.AddFace(std::array{onWall(i, -rim), onWall(next, -rim), onWall(next, rim), onWall(i, rim)});
        half.AddFace(std::array{onWall(i, rim), onWall(next, rim), onFace(next), onFace(i)});
    }
    return {half.Mirrored({1, 1, -1}), wall};
}

Shape Patch(const Contour& contour, Colour colour) {
    return Filled(contour, colour).Placed({{1, 0, 0}, {0, 0, 1}, {0, 1, 0}, {}});
}

Shape Facet(const std::vector<Vector3>& points, Colour colour) {
    Vector3 out = Cross(points[1] - points[0], points[2] - points[0]);
    std::vector<Mesh::Corner> face;
    for (Vector3 point : points) face.push_back({point, out / std::max(out.Length(), 1e-18f), colour});
    Shape facet;
    facet.AddFace(face);
    return facet.TwoSided();
}

// ---- Round shapes, turned about the y axis

Shape Lathe(const std::vector<Vector2>& profile, const Paint& paint, Sweep sweep) {
    int last = static_cast<int>(profile.size()) - 2;
    auto outOf = [&](int edge) { return RightOf(profile[edge], profile[edge + 1]); };
    return LatheWith(profile, paint, sweep, [&](int point, int edge) {
        Vector2 own = outOf(edge);
        // On the axis, the edge meets its own mirror image.
        if (profile[point].x <= 0) return NormalAtBend(own, {-own.x, own.y});
        return NormalAtBend(own, outOf(std::clamp(point == edge ? edge - 1 : edge + 1, 0, last)));
    });
}

Shape Cylinder(float radius, float height, const Paint& paint, int sides, float bevel) {
    if (bevel <= 0) return Lathe({{0, 0}, {radius, 0}, {radius, height}, {0, height}}, paint, {sides});
    static constexpr std::array<Vector2, 5> normals{{{0, -1}, {1, 0}, {1, 0}, {0, 1}, {0, 1}}};
    return LatheWith({{0, 0}, {radius, 0}, {radius, height - bevel}, {radius - bevel, height}, {0, height}}, paint,
                     {sides}, [](int point, int edge) { return normals[edge == 0 ? 0 : point]; });
}

Shape Cone(float radius, float height, const Paint& paint, int sides) {
    return Lathe({{0, 0}, {radius, 0}, {0, height}}, paint, {sides});
}

Shape Ring(float radius, float thickness, const Paint& paint, Sweep sweep, int sides) {
    auto profile = ArcPoints({radius, 0}, thickness, -90, 270, sides);
    return LatheWith(profile, paint, sweep,
                     [&](int point, int) { return (profile[point] - Vector2{radius, 0}).Unit(); });
}

Shape Ball(float radius, const Paint& paint, int sides) {
    auto profile = ArcPoints({}, radius, -90, 90, sides / 2 + 1);
    return LatheWith(profile, paint, {sides}, [&](int point, int) { return profile[point].Unit(); });
}

Shape Blob(float radius, Colour colour, int seed, int sides) {
    auto phase = static_cast<float>(seed);
    auto lumpy = [&](Vector3 point) {
        float lumps = std::sin(point.x * 3.1f + phase * 1.7f) * std::sin(point.y * 2.7f + phase * 2.3f) +
                      std::sin(point.z * 3.7f + point.x + phase * 4.1f) * 0.6f;
        return point * (radius * (1 + 0.09f * lumps));
    };
    return Ball(1, colour, sides).Bent(lumpy).Turned({0, phase * 47, 0});
}

// ---- Shapes along a path

Shape Rod(Vector3 from, Vector3 to, float radius, Colour colour, int sides) {
    return Cylinder(radius, (to - from).Length(), colour, sides).Aimed(to - from).At(from);
}

Shape Pipe(const std::vector<Vector3>& path, float radius, const Paint& paint, int sides,
           std::optional<float> endRadius) {
    // Each cross-section is turned as little as possible against the one before it, so that the pipe doesn't twist.
    int last = static_cast<int>(path.size()) - 1;
    std::vector<Matrix> sections;
    std::vector<float> lengths;    // of the path up to each section
    for (int i = 0; i <= last; ++i) {
        Vector3 ahead =
            ((path[std::min(i + 1, last)] - path[i]).Unit() + (path[i] - path[std::max(i - 1, 0)]).Unit()).Unit();
        Vector3 before = i > 0 ? sections.back().right : std::abs(ahead.y) < 0.9f ? Vector3{0, 1, 0} : Vector3{1, 0, 0};
        Vector3 up = Cross(ahead, before).Unit();
        sections.push_back({Cross(up, ahead), up, ahead, path[i]});
        lengths.push_back(i > 0 ? lengths.back() + (path[i] - path[i - 1]).Length() : 0);
    }

    Contour circle = CircleContour(1, sides);
    auto cornerAt = [&](int column, int row, int) {
        Vector3 out = sections[row].Direction(circle[column % sides]);
        float thickness = Mix(radius, endRadius.value_or(radius), lengths[row] / lengths.back());
        return Mesh::Corner{path[row] + out * thickness, out};
    };
    Shape pipe = Quilt(sides, last, paint, cornerAt);
    for (int end : {0, last}) {
        std::vector<Mesh::Corner> lid;
        for (int column = 0; column < sides; ++column)
            lid.push_back({cornerAt(column, end, end).position, sections[end].forward * (end == 0 ? -1.0f : 1.0f),
                           paint.At(0, std::min(end, last - 1))});
        pipe.AddFace(lid);
    }
    return pipe;
}

std::vector<Vector3> Through(const std::vector<Vector3>& points, int steps) {
    int last = static_cast<int>(points.size()) - 1;
    auto at = [&](int index) { return points[std::clamp(index, 0, last)]; };
    std::vector<Vector3> path;
    for (int i = 0; i < last; ++i) {
        Vector3 chord = at(i + 1) - at(i), leaving = (at(i + 1) - at(i - 1)) / 2, arriving = (at(i + 2) - at(i)) / 2;
        for (int step = 0; step < steps; ++step) {
            float t = Share(step, steps);
            path.push_back(at(i) + chord * t + Mix(leaving - chord, chord - arriving, t) * (t * (1 - t)));
        }
    }
    path.push_back(points.back());
    return path;
}

// ---- Shapes of any form

Shape Sheet(int columns, int rows, const std::function<Vector3(float, float)>& point, const Paint& paint) {
    return Quilt(columns, rows, paint, [&](int column, int row, int) {
        // The slope is taken a little inside the edge, which may be drawn together to a point.
        constexpr float step = 0.005f;
        float across = Share(column, columns), along = Share(row, rows);
        float u = std::clamp(across, 2 * step, 1 - 2 * step), v = std::clamp(along, 2 * step, 1 - 2 * step);
        Vector3 normal =
            Cross((point(u, v + step) - point(u, v - step)).Unit(), (point(u + step, v) - point(u - step, v)).Unit());
        return Mesh::Corner{point(across, along), normal.Unit()};
    });
}

}    // namespace engine
