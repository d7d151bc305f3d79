#include "Text.h"

#include "engine/base/Process.h"
#include "engine/drawing/DrawnSprite.h"
#include "engine/drawing/Lines.h"
#include "engine/drawing/Surface.h"

namespace engine {

struct Text::Set {
    std::string content;
    TextStyle style;
    Vector2 area;
    Lines lines;

    DrawnSprite picture;
    float scale = 0;    // of the picture: pixels for a unit
    float asked = 0;    // the scale at which it was last drawn
    int margin = 0;     // pixels of the picture on each side of the lines

    void Paint(float newScale);
};

Text::Text() = default;
Text::~Text() = default;
Text::Text(const Text& other) : content(other.content), style(other.style) {}
Text& Text::operator=(const Text& other) {
    content = other.content;
    style = other.style;
    return *this;
}

Vector2 Text::Measure(float width) const {
    return content.empty() ? Vector2() : Lines::Set(content, style, width).size;
}

// Blurs by a moving average along each row and then each column, twice.
static void Blur(std::vector<float>& shape, int width, int height, int radius) {
    std::vector<float> line(static_cast<std::size_t>(std::max(width, height)));
    auto blurLine = [&](float* from, int count, int step) {
        auto at = [&](int i) { return i >= 0 && i < count ? from[static_cast<std::ptrdiff_t>(i) * step] : 0; };
        float sum = 0;
        for (int i = 0; i < radius; ++i) sum += at(i);
        for (int i = 0; i < count; ++i) {
            sum += at(i + radius);
            line[i] = sum / static_cast<float>(2 * radius + 1);
            sum -= at(i - radius);
        }
        for (int i = 0; i < count; ++i) from[static_cast<std::ptrdiff_t>(i) * step] = line[i];
    };
    for (int pass = 0; pass < 2; ++pass) {
        for (int y = 0; y < height; ++y) blurLine(&shape[static_cast<std::size_t>(y) * width], width, 1);
        for (int x = 0; x < width; ++x) blurLine(&shape[x], height, width);
    }
}

// Puts a soft dark copy of all that is on the picture below it.
static void AddShadow(Pixels& pixels, int right, int down, int radius) {
    constexpr float darkness = 0.5f;
    constexpr Colour dark = Colour::Hex(0x2a1608);
    std::vector<float> shape(pixels.colours.size());
    for (int y = std::max(down, 0); y < std::min(pixels.height, pixels.height + down); ++y)
        for (int x = std::max(right, 0); x < std::min(pixels.width, pixels.width + right); ++x)
            shape[static_cast<std::size_t>(y) * pixels.width + x] =
                static_cast<float>(pixels.Row(y - down)[x - right] >> 24);
    Blur(shape, pixels.width, pixels.height, radius);
    for (std::size_t i = 0; i < shape.size(); ++i) {
        float alpha = shape[i] * darkness * (1 - static_cast<float>(pixels.colours[i] >> 24) / 255);
        auto part = [&](float channel) { return static_cast<std::uint32_t>(alpha * channel); };
        pixels.colours[i] += part(1) << 24 | part(dark.r) << 16 | part(dark.g) << 8 | part(dark.b);
    }
}

void Text::Set::Paint(float newScale) {
    scale = newScale;
    int outline = static_cast<int>(std::round(style.outlineWidth * lines.scale * scale));
    if (style.outlineWidth > 0) outline = std::max(outline, 1);
    Vector2 shadow = style.shadow * (lines.scale * scale);
    int radius = std::max(static_cast<int>(std::round(shadow.Length() / 2)), 1);
    margin = outline + 2;
    if (style.shadow != Vector2()) margin += static_cast<int>(std::ceil(shadow.Length())) + 2 * radius;

    auto& pixels = picture.pixels;
    ++pixels.revision;
    pixels.Resize(static_cast<int>(std::ceil(lines.size.x * scale)) + 2 * margin,
                  static_cast<int>(std::ceil(lines.size.y * scale)) + 2 * margin);
    SoftwareSurface surface(pixels);
    auto write = [&](int around) {
        float top = 0;
        for (auto& line : lines.lines) {
            float left = (lines.size.x - line.width) * style.align.x;
            for (auto& run : line.runs) {
                auto lettering = run.lettering;
                lettering.size *= scale;
                float above = line.ascent * scale - The<Fonts>().Ascent(lettering);
                auto letters = The<Fonts>().Render(run.text, lettering, around);
                surface.Copy(letters, {0, 0, letters.width, letters.height},
                             margin - around + static_cast<int>(std::round(left * scale)),
                             margin - around + static_cast<int>(std::round(top * scale + above)),
                             around ? style.outline : run.colour);
                left += run.width;
            }
            top += line.height;
        }
    };
    if (outline) write(outline);
    write(0);
    if (style.shadow != Vector2())
        AddShadow(pixels, static_cast<int>(std::round(shadow.x)), static_cast<int>(std::round(-shadow.y)), radius);
}

void Text::Draw(Painter& painter, const Matrix& place, Rect area, Colour tint) const {
    float scale = painter.Scale(place);
    if (content.empty() || scale <= 0) return;
    if (!set) set = std::make_unique<Set>();
    if (set->content != content || set->style != style || set->area != area.size) {
        set->content = content;
        set->style = style;
        set->area = area.size;
        set->lines = Lines::Fit(content, style, area.size);
        set->scale = 0;
    }
    // Painting is dear, so the far end of a list waits until it comes into view.
    auto lines = set->lines.size;
    Vector2 lowerLeft = area.position + (area.size - lines) * style.align;
    float rim = style.size + style.outlineWidth + style.shadow.Length();
    if (!painter.Shows(place, {lowerLeft - Vector2(rim, rim), lines + Vector2(rim, rim) * 2})) return;

    // While it grows or shrinks, the picture that is there serves as long as it is fine enough.
    bool rests = std::exchange(set->asked, scale) == scale;
    if (scale != set->scale && (rests || painter.exact || scale > set->scale * 1.25f || scale < set->scale * 0.4f))
        set->Paint(scale);

    auto& pixels = set->picture.pixels;
    auto margin = static_cast<float>(set->margin);
    Vector2 size = Vector2(static_cast<float>(pixels.width), static_cast<float>(pixels.height)) / set->scale;
    Vector2 upperLeft = lowerLeft + Vector2(-margin / set->scale, lines.y + margin / set->scale);
    painter.Draw(set->picture, place, {upperLeft - Vector2(0, size.y), size}, tint);
}

}    // namespace engine
