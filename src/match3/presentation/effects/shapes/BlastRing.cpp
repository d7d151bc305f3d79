#include "BlastRing.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace game {

static constexpr int ringCorners = 48;
static constexpr float fadingPart = 0.35f;    // the last part of its time, in which it fades

void BlastRing::OnStart() {
    Host().Parent(nullptr);
    Change(0, 1, look.seconds, [this](float value) { part = value; })
        .Ease(Ease::Linear)
        .Delay(look.delay)
        .Target(*this);
    Host().Destroy(look.delay + look.seconds);
}

void BlastRing::Draw(Painter& painter) const {
    int edges = static_cast<int>(look.colours.size());
    if (part <= 0 || edges < 2) return;
    float outer = look.radius * Eased(Ease::OutSine, part), opacity = std::min((1 - part) / fadingPart, 1.0f);
    float band = std::min(look.width, outer / 2) / static_cast<float>(edges - 1);
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (int corner = 0; corner < ringCorners; ++corner) {
        float turn = 2 * pi * static_cast<float>(corner) / ringCorners;
        for (int edge = 0; edge < edges; ++edge) {
            auto& colour = look.colours[edge];
            vertices.push_back({Vector2{std::cos(turn), std::sin(turn)} * (outer - band * static_cast<float>(edge)),
                                colour.WithAlpha(colour.a * opacity),
                                {}});
            int here = corner * edges + edge, next = (corner + 1) % ringCorners * edges + edge;
            if (edge > 0) indices.insert(indices.end(), {here - 1, here, next, here - 1, next, next - 1});
        }
    }
    painter.Draw(vertices, indices, Host().ToWorld(), nullptr);
}

}    // namespace game
