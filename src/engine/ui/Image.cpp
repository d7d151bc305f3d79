#include "Image.h"

#include "engine/base/Process.h"

#include <array>

namespace engine {

// The part of a picture that is shown when it is filled along one side.
Rect Image::ShownPart() const {
    Vector2 size = fillMethod == FillMethod::Horizontal ? Vector2(fillAmount, 1) : Vector2(1, fillAmount);
    return {fillsBackwards ? Vector2(1, 1) - size : Vector2(), size};
}

// A fan of triangles around the middle: clockwise from the top over those corners that the angle has passed.
void Image::DrawRadial(Painter& painter, const Matrix& place, Rect rect) const {
    std::array<Vertex, 7> vertices;
    std::array<int, 15> indices;
    int count = 0;
    auto add = [&](Vector2 part) {
        if (fillsBackwards) part.x = 1 - part.x;
        vertices[count++] = {rect.At(part), colour, part};
    };
    add(at::centre);
    add(at::top);
    static constexpr Vector2 corners[]{at::topRight, at::bottomRight, at::bottomLeft, at::topLeft};
    for (int i = 0; i < 4; ++i)
        if (fillAmount > 0.125f + 0.25f * static_cast<float>(i)) add(corners[i]);
    Vector2 way{std::sin(fillAmount * 2 * pi), std::cos(fillAmount * 2 * pi)};
    add(at::centre + way / (2 * std::max(std::abs(way.x), std::abs(way.y))));

    auto* next = indices.data();
    for (int i = 1; i + 1 < count; ++i)
        for (int corner : {0, i, i + 1}) *next++ = corner;
    painter.Draw({vertices.data(), static_cast<std::size_t>(count)}, {indices.data(), next}, place, sprite);
}

void Image::Draw(Painter& painter, const Area& area) const {
    if (fillAmount <= 0) return;
    auto place = area.Host().ToWorld();
    auto rect = area.LocalRect();
    if (keepsProportions && sprite) {
        float scale = std::min(rect.size.x / sprite->size.x, rect.size.y / sprite->size.y);
        rect = Rect::Around(rect.Centre(), sprite->size * scale);
    }
    if (fillAmount >= 1) {
        if (sprite) painter.Draw(*sprite, place, rect, colour);
        else painter.Fill(place, rect, colour);
        return;
    }
    if (fillMethod == FillMethod::Radial) return DrawRadial(painter, place, rect);

    auto part = ShownPart();
    Rect shown{rect.At(part.position), rect.size * part.size};
    if (!sprite) painter.Fill(place, shown, colour);
    else if (sprite->border.IsNone()) painter.Draw(*sprite, place, shown, colour, part);
    else {
        painter.PushClip(place, shown);
        painter.Draw(*sprite, place, rect, colour);
        painter.PopClip();
    }
}

Vector2 Image::NaturalSize(float width) const {
    if (!sprite) return OwnArea().Size();
    return width > 0 ? Vector2(width, width * sprite->size.y / sprite->size.x) : sprite->size;
}

Image& Image::FillBy(FillMethod method, float amount) {
    fillMethod = method;
    fillAmount = amount;
    return *this;
}
Image& Image::KeepProportions() {
    keepsProportions = true;
    return *this;
}

Image& AddImage(Under parent, std::string name, std::string_view art) {
    auto& area = AddElement(parent, std::move(name));
    auto& image = area.Host().Add<Image>();
    image.sprite = The<Sprites>().Load(art);
    area.Size(image.sprite->size);
    return image;
}

Image& AddImage(Under parent, std::string name, Colour colour) {
    auto& image = AddElement(parent, std::move(name)).Host().Add<Image>();
    image.colour = colour;
    return image;
}

}    // namespace engine
