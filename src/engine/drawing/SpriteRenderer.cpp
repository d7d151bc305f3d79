#include "SpriteRenderer.h"

#include "engine/scene/SceneObject.h"

#include <array>

namespace engine {

SpriteRenderer::SpriteRenderer(const Sprite* sprite, SortingLayer layer, int order) : sprite(sprite) {
    sortingLayer = layer;
    sortingOrder = order;
}

void SpriteRenderer::Draw(Painter& painter) const {
    if (!sprite) return;
    // All lengths here are in the sprite's own pixels, as those of its border are.
    constexpr float unit = 1 / Sprite::pixelsPerUnit;
    Matrix pixels{{flipX ? -unit : unit, 0, 0}, {0, flipY ? -unit : unit, 0}, {0, 0, 1}, {}};
    auto place = Host().ToWorld() * pixels;
    auto area = Rect::Around({}, DrawnSize() / unit);
    if (material.Float("_Falloff") > 0) DrawCollapsing(painter, place, area);
    else painter.Draw(*sprite, place, Rect::Between(area.At(part.Min()), area.At(part.Max())), colour, part);
}

void SpriteRenderer::DrawCollapsing(Painter& painter, const Matrix& place, Rect area) const {
    constexpr int cells = 6;    // along each side
    std::array<Vertex, (cells + 1) * (cells + 1)> vertices;
    std::array<int, cells * cells * 6> indices;
    Vector3 point{material.Float("_PosX"), material.Float("_PosY"), material.Float("_PosZ")};
    auto inSprite = Vector2(place.Inverse().Point(point));
    auto* vertex = vertices.data();
    auto* index = indices.data();
    for (int y = 0; y <= cells; ++y)
        for (int x = 0; x <= cells; ++x, ++vertex) {
            Vector2 part = Vector2(static_cast<float>(x), static_cast<float>(y)) / cells;
            auto position = area.At(part);
            float distance = (inSprite - position).Length() / Sprite::pixelsPerUnit;
            float pull = material.Float("_Falloff") / (1 + distance * material.Float("_Collapse"));
            *vertex = {Mix(position, inSprite, std::min(pull, 1.0f)), colour, part};
            if (x == cells || y == cells) continue;
            int corner = static_cast<int>(vertex - vertices.data());
            for (int other : {0, 1, cells + 2, 0, cells + 2, cells + 1}) *index++ = corner + other;
        }
    painter.Draw(vertices, indices, place, sprite);
}

}    // namespace engine
