#pragma once

#include "engine/drawing/Pixels.h"
#include "engine/drawing/Sprite.h"

namespace engine {

// A sprite whose pixels the game itself draws, such as a text.
class DrawnSprite : public Sprite {
public:
    const Pixels* Render(Vector2, float, bool) const override { return &pixels; }

    Pixels pixels;
};

}    // namespace engine
