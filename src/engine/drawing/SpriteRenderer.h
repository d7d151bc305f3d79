#pragma once

#include "engine/drawing/MeshRenderer.h"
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
    Vector2 size;                 // in units; at {0, 0} the sprite has its own size
    Rect part{{0, 0}, {1, 1}};    // of it that is seen; {0, 0} is its lower left corner

    // "_Falloff" above 0 draws the sprite into the point of the world at "_PosX", "_PosY" and "_PosZ": first what is
    // near to it, and at 5 all of it. The higher "_Collapse", the later follows what is farther away.
    Material material;

    Vector2 DrawnSize() const { return size == Vector2() && sprite ? sprite->WorldSize() : size; }

private:
    void DrawCollapsing(Painter& painter, const Matrix& place, Rect area) const;
};

}    // namespace engine
