#pragma once

#include "engine/ui/Canvas.h"

namespace engine {

// Hides what lies below its element wherever that reaches beyond the element's area.
class Mask final : public Graphic {
public:
    Mask() { takesTouches = false; }

    void Draw(Painter& painter, const Area& area) const override {
        painter.PushClip(area.Host().ToWorld(), area.LocalRect());
    }
    void DrawEnd(Painter& painter) const override { painter.PopClip(); }
    bool ClipsBelow() const override { return true; }
};

}    // namespace engine
