#include "Label.h"

namespace engine {

void Label::Draw(Painter& painter, const Area& area) const {
    drawn.content = text;
    drawn.style = style;
    drawn.style.colour = colour.WithAlpha(1);    // opaque, so that the text needn't be set anew while it fades
    drawn.Draw(painter, area.Host().ToWorld(), area.LocalRect(), Colour().WithAlpha(colour.a));
}

Vector2 Label::NaturalSize(float width) const {
    if (width != measuredWidth || measured.content != text || measured.style != style) {
        measured.content = text;
        measured.style = style;
        measuredWidth = width;
        measuredSize = measured.Measure(width);
    }
    return measuredSize;
}

Label& AddLabel(Under parent, std::string name, std::string text, const TextStyle& style) {
    auto& label = AddElement(parent, std::move(name)).Host().Add<Label>();
    label.text = std::move(text);
    label.style = style;
    label.colour = style.colour;
    return label;
}

}    // namespace engine
