#pragma once

#include "engine/drawing/Visual.h"

namespace engine {

// Shows a sprite at its object's place, centred on it.
class SpriteRenderer : public Visual {
public:
    explicit SpriteRenderer(const Sprite* sprite = nullptr, SortingLayer layer = {}, int order = 0);
    void Draw(Painter& painter) const override;

    const Sprite* sprite = nullptr;
    Colour colour;
    bool flipX = false, flipY = false;
    Vector2 size;    // in units; at {0, 0} the sprite has its own size

    Vector2 DrawnSize() const { return size == Vector2() && sprite ? sprite->WorldSize() : size; }
};

}    // namespace engine
