#include "MeshRenderer.h"

#include "engine/drawing/Shading.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <numeric>

namespace engine {
namespace {

// What a body looks like from one side: its triangles on the plane of the picture, the farthest first.
class Projection {
public:
    Projection(const Matrix& toPlane, float pixel, const Material& body) : toPlane(toPlane), pixel(pixel), body(body) {}

    void Add(const MeshRenderer& renderer);
    void Draw(Painter& painter, const Matrix& plane);

private:
    struct Point {
        Vector3 position, normal;
        Colour colour;
    };
    struct Triangle {
        float distance;
        int a, b, c;
    };
    int AddVertex(Vector2 position, Colour colour) {
        vertices.push_back({position, colour});
        return static_cast<int>(vertices.size()) - 1;
    }
    void AddOutline(const Point& a, const Point& b, const Point& c, float width, float distance, Colour colour);

    Matrix toPlane;
    float pixel;
    const Material& body;    // holds for parts that don't have a value themselves
    std::vector<Vertex> vertices;
    std::vector<Triangle> triangles;
};

void Projection::Add(const MeshRenderer& renderer) {
    if (!renderer.mesh) return;
    auto look = MeshLook::Of(renderer.material, body);
    if (look.alpha <= 0) return;
    auto& corners = renderer.mesh->Corners();
    auto& faces = renderer.mesh->Triangles();

    Matrix whole = toPlane * renderer.Host().ToWorld();
    std::vector<Matrix> places;
    for (std::size_t i = 0; i < std::max<std::size_t>(renderer.mesh->clay.joints.size(), 1); ++i)
        places.push_back(toPlane * renderer.JointToWorld(i));

    std::vector<Point> points;
    points.reserve(corners.size());
    for (auto& corner : corners) {
        auto& place = places[corner.joint];
        Point point{place.Point(corner.position), place.Direction(corner.normal)};
        if (corner.otherShare > 0) {
            auto& other = places[corner.otherJoint];
            point.position = Mix(point.position, other.Point(corner.position), corner.otherShare);
            point.normal = Mix(point.normal, other.Direction(corner.normal), corner.otherShare);
        }
        point.normal = point.normal.Unit();
        point.colour = look.Changed(Lit(corner.colour, point.normal, renderer.mesh->clay.gloss)).WithAlpha(look.alpha);
        points.push_back(point);
    }

    int first = static_cast<int>(vertices.size());
    for (auto& point : points) AddVertex(Vector2(point.position), point.colour);
    float unit = whole.up.Length(), width = renderer.outline * unit, lift = renderer.lift * unit;
    float behind = 0.03f * unit;    // so that the surface beside an outline covers its inner half
    for (std::size_t i = 0; i < faces.size(); i += 3) {
        auto &a = points[faces[i]], &b = points[faces[i + 1]], &c = points[faces[i + 2]];
        float distance = (a.position.z + b.position.z + c.position.z) / 3 - lift;
        if (Cross(b.position - a.position, c.position - a.position).z < 0)
            triangles.push_back({distance, first + faces[i], first + faces[i + 1], first + faces[i + 2]});
        int away = (a.normal.z > 0) + (b.normal.z > 0) + (c.normal.z > 0);
        if (width <= 0 || away == 0 || away == 3) continue;
        Colour colour = InkBeside(a.colour);
        auto isLone = [&](const Point& point) { return point.normal.z > 0 == (away == 1); };
        if (isLone(a)) AddOutline(a, b, c, width, distance + behind, colour);
        else if (isLone(b)) AddOutline(b, c, a, width, distance + behind, colour);
        else AddOutline(c, a, b, width, distance + behind, colour);
    }
}

// The outline runs where the surface turns away from the viewer: here between a, alone on its side, and b and c.
void Projection::AddOutline(const Point& a, const Point& b, const Point& c, float width, float distance,
                            Colour colour) {
    struct End {
        Vector2 position, out;
    };
    // How far the surface lies above the line between two of its points.
    auto bulge = [](auto line, auto normal, auto otherNormal, float part) {
        return (otherNormal * Dot(line, otherNormal) - normal * Dot(line, normal)) * (part * (1 - part) / 2);
    };
    auto between = [&](const Point& other) {
        float part = a.normal.z / (a.normal.z - other.normal.z);
        Vector3 line = other.position - a.position;
        return End{Vector2(a.position + line * part + bulge(line, a.normal, other.normal, part)),
                   Vector2(Mix(a.normal, other.normal, part)).Unit()};
    };
    End from = between(b), to = between(c);
    auto add = [&](End end) {
        AddVertex(end.position - end.out * std::max(width * 0.5f, pixel), colour);
        AddVertex(end.position + end.out * width, colour);
        return AddVertex(end.position + end.out * (width + pixel), colour.WithAlpha(0)) - 2;
    };
    auto join = [&](int one, int other) {
        for (int ring = 0; ring < 2; ++ring) {
            triangles.push_back({distance, one + ring, one + ring + 1, other + ring});
            triangles.push_back({distance, other + ring, one + ring + 1, other + ring + 1});
        }
    };
    int first = add(from), last = add(to);
    Vector2 chord = to.position - from.position;
    if (chord.Length() < 8 * pixel) return join(first, last);
    int middle = add({from.position + chord / 2 + bulge(chord, from.out, to.out, 0.5f), (from.out + to.out).Unit()});
    join(first, middle);
    join(middle, last);
}

void Projection::Draw(Painter& painter, const Matrix& plane) {
    if (triangles.empty()) return;
    auto [nearest, farthest] = std::ranges::minmax(triangles, {}, &Triangle::distance);

    // Sorted by counting how many lie at each of many distances: a screen full of dogs has a hundred thousand.
    constexpr int steps = 2048;
    float scale = (steps - 1) / std::max(farthest.distance - nearest.distance, 1e-6f);
    auto step = [&](const Triangle& triangle) { return int((farthest.distance - triangle.distance) * scale); };
    std::array<int, steps + 1> start{};
    for (auto& triangle : triangles) ++start[step(triangle) + 1];
    std::partial_sum(start.begin(), start.end(), start.begin());
    std::vector<int> indices(triangles.size() * 3);
    for (auto& triangle : triangles) {
        int place = start[step(triangle)]++ * 3;
        indices[place] = triangle.a;
        indices[place + 1] = triangle.b;
        indices[place + 2] = triangle.c;
    }
    painter.Draw(vertices, indices, plane);
}

bool IsShown(const MeshRenderer* renderer) { return renderer && renderer->IsWorking(); }

}    // namespace

Matrix MeshRenderer::JointToWorld(std::size_t joint) const {
    auto& rest = mesh->clay.joints;
    if (joint >= std::min(rest.size(), joints.size()) || !joints[joint]) return Host().ToWorld();
    Matrix place = joints[joint]->ToWorld();
    place.origin = place.Point(-rest[joint]);
    return place;
}

void MeshRenderer::Draw(Painter& painter) const {
    for (auto* above = Host().Parent(); above; above = above->Parent())
        if (IsShown(above->Find<MeshRenderer>())) return;
    Matrix plane = Matrix::Of(Host().Position(), painter.view, {1, 1, 1});
    Projection projection(plane.Inverse(), 1 / painter.Scale(plane), material);
    for (auto* renderer : Host().FindAllBelow<MeshRenderer>())
        if (IsShown(renderer)) projection.Add(*renderer);
    projection.Draw(painter, plane);
}

}    // namespace engine
