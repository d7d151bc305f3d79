#pragma once

#include "engine/drawing/depth/Figure.h"
#include "engine/drawing/depth/Samples.h"

namespace engine {

// How large a unit of view space is drawn.
struct Zoom {
    float scale = 1;     // pixels for each unit
    int fineness = 1;    // pixels drawn for one of the screen's own

    int InkSamples() const;                                  // the width of outlines
    int Margin() const { return (InkSamples() + 1) / 2; }    // the pixels that outlines add to a thing on each side
    bool operator==(const Zoom&) const = default;
};

// Where figures hide each other sample by sample, and cast their shadows.
class DepthCanvas {
public:
    static constexpr std::int16_t fullShade = 64;    // the opacity of a shadow, of 256

    // Empties it. The area is in pixels from the origin of view space, and a multiple of four wide.
    void Begin(Box area, Zoom zoom);
    void MoveBy(int x, int y);    // with all that it shows

    void Draw(const Figure& figure);
    void DrawShadow(const Figure& figure, const ViewSpace& view);
    void DrawSoftShadow(const ViewBounds& oval);
    // Inks around what wants an outline, wherever that lies well before its neighbours. Not right within the zoom's
    // margin from the canvas's sides.
    void DrawOutlines();

    // The colours that shadows of these opacities lay over the ground: a little blue.
    static EightColours ShadeColours(EightShorts shades) {
        return EightColours::Of((shades * 5 >> 5) << 8 | shades * 11 >> 5, shades << 8);
    }

    Box Area() const { return depths.Area(); }

    Samples<Depth> depths;             // an odd number marks a sample that wants no outline
    Samples<std::uint32_t> colours;    // only where there is a depth
    Samples<std::int16_t> shades;

private:
    Four ToSamples(Four point) const { return point * stretch + shift; }
    void DrawTriangle(const Figure::Point& a, const Figure::Point& b, const Figure::Point& c, Depth mark);

    Zoom zoom;
    Four stretch{}, shift{};
    Four lastSample{};

    // Kept only so that their memory is used again.
    std::vector<Four> shadowPoints;
    Samples<Depth> nearest, spare;
};

}    // namespace engine
