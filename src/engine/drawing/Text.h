#pragma once

#include "engine/base/Math.h"
#include "engine/drawing/Painter.h"

#include <memory>
#include <string>

namespace engine {

struct TextStyle {
    std::string font = "Title";    // a name from assets/fonts/fonts.json
    float size = 36;               // height of a line, in units of the space that the text is drawn in
    Colour colour;
    Colour outline = Colour::Hex(0x4a2a14);
    float outlineWidth = 0;
    Vector2 shadow;               // offset of a soft dark copy below; none at {0, 0}
    Vector2 align{0.5f, 0.5f};    // {0, 1} is the upper left corner of the area
    bool wraps = true;
    bool shrinks = false;    // to fit the area

    bool operator==(const TextStyle&) const = default;
};

// A text set in lines. It understands <size=…>, <color=#rrggbb>, <b>, <i> and <br>.
class Text {
public:
    Text();
    ~Text();
    Text(const Text&);
    Text& operator=(const Text&);

    std::string content;
    TextStyle style;

    Vector2 Measure(float width = 0) const;    // 0: as wide as it wants
    void Draw(Painter& painter, const Matrix& place, Rect area, Colour tint = {}) const;

private:
    struct Set;    // the lines as they were last set
    mutable std::unique_ptr<Set> set;
};

}    // namespace engine
