#pragma once

#include "engine/drawing/Text.h"
#include "engine/ui/Canvas.h"

namespace engine {

// A text on its canvas. Unless told otherwise, touches reach what lies behind it.
class Label final : public Graphic {
public:
    Label() { takesTouches = false; }

    void Draw(Painter& painter, const Area& area) const override;
    Vector2 NaturalSize(float width) const override;

    std::string text;
    TextStyle style;    // but the colour is the element's own

private:
    mutable Text drawn;
    mutable Text measured;    // the last one, since measuring takes long
    mutable float measuredWidth = -1;
    mutable Vector2 measuredSize;
};

Label& AddLabel(Under parent, std::string name, std::string text, const TextStyle& style = {});

}    // namespace engine
