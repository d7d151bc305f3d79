#pragma once

#include "app/widgets/SoftMaskScript.h"

namespace game {

// A line of light that breathes along the edge of the window of the soft mask on its element, whatever its shape.
class WindowRim final : public Graphic {
public:
    WindowRim() { takesTouches = false; }
    void Draw(Painter& painter, const Area& area) const override;
    void OnDisable() override {
        rim.pixels.colours = {};
        tracedFrom = {};
    }

private:
    void Trace(const Pixels& shape) const;

    mutable DrawnSprite rim;
    mutable std::pair<std::uint64_t, int> tracedFrom;
};

}    // namespace game
