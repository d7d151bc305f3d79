#include "Trail.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/drawing/Particles.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Trail::OnLateFrame() {
    double now = The<Clock>().Now();
    while (!points.empty() && points.back().time < now - seconds) points.pop_back();
    Vector3 position = Host().Position();
    if (points.empty() || points.front().position != position) points.push_front({position, now});
    else if (points.size() == 1) points.front().time = now;    // the object rests, and its trail will begin here
}

void Trail::Draw(Painter& painter) const {
    if (points.size() < 2) return;
    Matrix plane = Matrix::Of(Host().Position(), painter.view, {1, 1, 1}), toPlane = plane.Inverse();
    std::vector<Vector2> places;
    for (auto& point : points) places.emplace_back(toPlane.Point(point.position));

    double now = The<Clock>().Now();
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (std::size_t i = 0; i < places.size(); ++i) {
        Vector2 along = (places[i ? i - 1 : 0] - places[std::min(i + 1, places.size() - 1)]).Unit();
        float part = static_cast<float>((now - points[i].time) / seconds);
        Vector2 aside = Vector2{-along.y, along.x} * (width * Along(widths, part) / 2);
        Colour colour = Along(colours, part);
        int first = static_cast<int>(vertices.size());
        vertices.push_back({places[i] - aside, colour, {part, 0}});
        vertices.push_back({places[i] + aside, colour, {part, 1}});
        if (i + 1 < places.size())
            indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
    }
    painter.Draw(vertices, indices, plane);
}

}    // namespace engine
