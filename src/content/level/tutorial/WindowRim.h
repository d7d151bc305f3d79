#pragma once

#include "app/widgets/SoftMaskScript.h"

namespace game {

// A breathing line of light around the window in the element's soft mask, whatever shape the window has.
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
