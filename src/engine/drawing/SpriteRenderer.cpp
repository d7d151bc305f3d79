#include "SpriteRenderer.h"

#include "engine/scene/SceneObject.h"

namespace engine {

SpriteRenderer::SpriteRenderer(const Sprite* sprite, SortingLayer layer, int order) : sprite(sprite) {
    sortingLayer = layer;
    sortingOrder = order;
}

void SpriteRenderer::Draw(Painter& painter) const {
    if (!sprite) return;
    // In the sprite's own pixels, in which its border is counted.
    constexpr float unit = 1 / Sprite::pixelsPerUnit;
    Matrix pixels{{flipX ? -unit : unit, 0, 0}, {0, flipY ? -unit : unit, 0}, {0, 0, 1}, {}};
    painter.Draw(*sprite, Host().ToWorld() * pixels, Rect::Around({}, DrawnSize() / unit), colour);
}

}    // namespace engine
