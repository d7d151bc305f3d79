#include "DepthCanvas.h"

namespace engine {
namespace {

constexpr EightShorts laneNumbers{0, 1, 2, 3, 4, 5, 6, 7};

// Twice the area of a triangle on the picture: positive for one that shows its front.
float Spread(Four a, Four b, Four c) {
    Four one = b - a, two = c - a;
    return one[0] * two[1] - one[1] * two[0];
}
constexpr float leastSpread = 1e-4f;

// The samples inside a triangle that shows its front, row by row. Samples lie at whole numbers. Neighbours overlap by a
// hair, so that rounding leaves no hole between them.
class Coverage {
public:
    Coverage(Four a, Four b, Four c, Four lastSample)
        : first(Truncated(Least(Most(Least(a, Least(b, c)), Four{}), lastSample + 1) + 0.999f)),
          end(Truncated(Most(Least(Most(a, Most(b, c)), lastSample) + 1.001f, Four{}))),
          xs{a[0], b[0], c[0], a[0]},
          ys{a[1], b[1], c[1], a[1]} {}

    bool IsEmpty() const { return first[0] >= end[0] || first[1] >= end[1]; }

    // Calls step(x, y, inside) for eight samples at a time, from x on. `inside` marks those in the triangle.
    template<class Step> void ForEachEight(Step step) const {
        // One edge of the triangle in each lane. Edges that lead upwards are on its left.
        Four across = __builtin_shufflevector(xs, xs, 1, 2, 0, 1) - xs;
        Four down = __builtin_shufflevector(ys, ys, 1, 2, 0, 1) - ys;
        FourInts isLeft = down < -1e-4f, isRight = down > 1e-4f;
        Four slopes = across / (isLeft | isRight ? down : Four{} + 1);
        Four leftmost = Four{} + static_cast<float>(first[0]), rightmost = Four{} + static_cast<float>(end[0]);
        Four lefts = isLeft ? xs + 0.995f : Four{} - 1e30f, rights = isRight ? xs + 1.005f : Four{} + 1e30f;

        for (int y = first[1]; y < end[1]; ++y) {
            Four way = slopes * (static_cast<float>(y) - ys);
            Four from = Least(Most(lefts + way, leftmost), rightmost),
                 to = Most(Least(rights + way, rightmost), Four{});
            int x = static_cast<int>(Most(from[0], Most(from[1], from[2])));
            int stop = static_cast<int>(Least(to[0], Least(to[1], to[2])));
            // An empty row takes one step with no lane: that is cheaper than a branch that can't be foreseen.
            do step(x, y, laneNumbers < static_cast<std::int16_t>(stop - x));
            while ((x += 8) < stop);
        }
    }

private:
    FourInts first, end;
    Four xs, ys;
};

}    // namespace

int Zoom::InkSamples() const {
    constexpr float inkWidth = 0.016f;
    float samples = 2 * scale / static_cast<float>(fineness) * inkWidth;
    return std::clamp(static_cast<int>(samples + 0.9f), 1, 8) * fineness;
}

void DepthCanvas::Begin(Box area, Zoom newZoom) {
    zoom = newZoom;
    depths.Cover(area, noDepth);
    colours.Cover(area);
    shades.Cover(area, 0);
    stretch = Four{2 * zoom.scale, 2 * zoom.scale, 1};
    shift = Four{static_cast<float>(-2 * area.left) - 0.5f, static_cast<float>(-2 * area.top) - 0.5f};
    lastSample = Four{static_cast<float>(depths.Width() - 1), static_cast<float>(depths.Height() - 1)};
}

void DepthCanvas::MoveBy(int x, int y) {
    Box area = Area().Moved(x, y);
    depths.Cover(area);
    colours.Cover(area);
    shades.Cover(area);
    shift -= Four{static_cast<float>(2 * x), static_cast<float>(2 * y)};
}

// ---- Figures

void DepthCanvas::Draw(const Figure& figure) {
    auto* points = figure.points.data();
    auto& corners = figure.triangles;
    std::size_t second = figure.isMirrored ? 2 : 1, third = 3 - second;
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        auto &a = points[corners[i]], &b = points[corners[i + second]], &c = points[corners[i + third]];
        if (Spread(a.place, b.place, c.place) > 0) DrawTriangle(a, b, c, !figure.wantsOutline);
    }

    auto drawEitherSide = [&](auto& a, auto& b, auto& c) {
        bool showsFront = Spread(a.place, b.place, c.place) > 0;
        DrawTriangle(a, showsFront ? b : c, showsFront ? c : b, 1);
    };
    for (std::size_t i = 0; i < figure.ribbon.size(); i += 4) {
        auto* piece = &figure.ribbon[i];
        drawEitherSide(piece[0], piece[1], piece[2]);
        drawEitherSide(piece[2], piece[1], piece[3]);
    }
}

void DepthCanvas::DrawTriangle(const Figure::Point& first, const Figure::Point& second, const Figure::Point& third,
                               Depth mark) {
    Four a = ToSamples(first.place), b = ToSamples(second.place), c = ToSamples(third.place);
    float spread = Spread(a, b, c);
    Coverage coverage(a, b, c, lastSample);
    if (coverage.IsEmpty() || !(spread > leastSpread)) return;

    // Red, green, blue and depth change evenly across it. A colour has seven bits more than it needs.
    auto valuesOf = [](const Figure::Point& point) {
        return __builtin_shufflevector(point.colour * (255 * 128) + 64, point.place, 0, 1, 2, 6);
    };
    Four start = valuesOf(first), toSecond = (valuesOf(second) - start) / spread,
         toThird = (valuesOf(third) - start) / spread;
    Four perColumn = toSecond * (c[1] - a[1]) - toThird * (b[1] - a[1]);
    Four perRow = toThird * (b[0] - a[0]) - toSecond * (c[0] - a[0]);

    // What the eight lanes add to the values of the first.
    Four limited = Clamped(perColumn, -32000, 32000);
    FourInts steps = Truncated(limited);
    auto ramp = [&](int lane) { return laneNumbers * static_cast<std::int16_t>(steps[lane]); };
    EightShorts reds = ramp(0), greens = ramp(1), blues = ramp(2);
    auto deeper = __builtin_convertvector(__builtin_shufflevector(Truncated(Four{0, 1, 2, 3} * limited[3]),
                                                                  Truncated(Four{4, 5, 6, 7} * limited[3]), 0, 1, 2, 3,
                                                                  4, 5, 6, 7),
                                          EightShorts);

    Depth* allDepths = depths.Row(0);
    std::uint32_t* allColours = colours.Row(0);
    coverage.ForEachEight([=, width = depths.Width()](int x, int y, EightShorts inside) {
        constexpr Four least{32, 32, 32, -noDepth}, most{32720, 32720, 32720, 32720};
        Four exact = start + perRow * (static_cast<float>(y) - a[1]) + perColumn * (static_cast<float>(x) - a[0]);
        auto values = EightShorts(Truncated(Least(Most(exact, least), most)));    // each in the lower of two lanes
        int sample = y * width + x;

        EightShorts depth = ((deeper + values[6]) & ~1) | mark, before = LoadLanes<EightShorts>(allDepths + sample);
        EightShorts isSeen = inside & (depth < before);
        StoreLanes((depth & isSeen) | (before & ~isSeen), allDepths + sample);

        constexpr std::int16_t upperByte = -256;
        auto colour = EightColours::Of(((greens + values[2]) << 1 & upperByte) | ((blues + values[4]) >> 7 & 255),
                                       (reds + values[0]) >> 7 | upperByte);
        colour.Where(isSeen, EightColours::Load(allColours + sample)).Store(allColours + sample);
    });
}

// ---- Shadows

void DepthCanvas::DrawShadow(const Figure& figure, const ViewSpace& view) {
    auto& points = shadowPoints;
    points.resize(figure.points.size());
    std::ranges::transform(figure.points, points.begin(),
                           [&](auto& point) { return ToSamples(view.ShadowOf(point.place)); });

    auto& corners = figure.triangles;
    std::size_t second = figure.isMirrored ? 2 : 1, third = 3 - second;
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        Four a = points[corners[i]], b = points[corners[i + second]], c = points[corners[i + third]];
        if (!(Spread(a, b, c) > leastSpread)) continue;
        Coverage coverage(a, b, c, lastSample);
        if (coverage.IsEmpty()) continue;
        coverage.ForEachEight([all = shades.Row(0), width = shades.Width()](int x, int y, EightShorts inside) {
            auto* eight = all + y * width + x;
            StoreLanes(Most(LoadLanes<EightShorts>(eight), inside & fullShade), eight);
        });
    }
}

void DepthCanvas::DrawSoftShadow(const ViewBounds& oval) {
    Four least = ToSamples(oval.least), most = ToSamples(oval.most);
    Four centre = (least + most) / 2, radius = Most((most - least) / 2, Four{} + 1);
    Box box = Box::Around({least[0], least[1]}, {most[0], most[1]}).Common({0, 0, shades.Width(), shades.Height()});
    for (int y = box.top; y < box.bottom; ++y) {
        auto* row = shades.Row(y);
        float down = (static_cast<float>(y) - centre[1]) / radius[1];
        for (int x = box.left; x < box.right; ++x) {
            float across = (static_cast<float>(x) - centre[0]) / radius[0];
            float share = Least(Most((1 - down * down - across * across) * 3, 0.0f), 1.0f);
            row[x] = static_cast<std::int16_t>(share * fullShade);
        }
    }
}

// ---- Outlines

// Every sample takes the least depth of itself and its four or eight neighbours.
static void SpreadNearest(const Samples<Depth>& from, Samples<Depth>& to, bool alsoDiagonally) {
    auto ofThree = [](const Depth* middle) {
        return Least(LoadLanes<EightShorts>(middle),
                     Least(LoadLanes<EightShorts>(middle - 1), LoadLanes<EightShorts>(middle + 1)));
    };
    const Depth* source = from.Row(0);
    Depth* result = to.Row(0);
    for (int i = 0, count = from.Count(), width = from.Width(); i < count; i += 8) {
        const Depth *above = source + i - width, *below = source + i + width;
        auto others = alsoDiagonally ? Least(ofThree(above), ofThree(below))
                                     : Least(LoadLanes<EightShorts>(above), LoadLanes<EightShorts>(below));
        StoreLanes(Least(ofThree(source + i), others), result + i);
    }
}

void DepthCanvas::DrawOutlines() {
    nearest.Cover(Area(), noDepth);
    spare.Cover(Area(), noDepth);
    const int count = depths.Count(), ink = zoom.InkSamples();
    Depth* own = depths.Row(0);
    std::transform(own, own + count, nearest.Row(0), [](Depth depth) { return depth & 1 ? noDepth : depth; });
    for (int i = 0; i < ink; ++i) {    // diagonals every second time, which makes the pen about round
        // Rows follow without a gap, so what touches one side would spread to the other side of the next row.
        for (int y = 0; y < nearest.Height(); ++y) nearest.Row(y)[0] = nearest.Row(y + 1)[-1] = noDepth;
        SpreadNearest(nearest, spare, i % 2 == 1);
        std::swap(nearest, spare);
    }

    // How much farther a sample must lie than what is beside it to become ink: more than on a steep surface.
    float stepInUnits = 0.16f + 2.5f * static_cast<float>(ink) / zoom.scale;
    auto step = static_cast<Depth>(std::min(stepInUnits * depthPerUnit, 2000.0f));
    constexpr auto brown = static_cast<std::int32_t>(0xff5a351c);
    const EightColours inkColours{FourInts{} + brown, FourInts{} + brown};
    const Depth* near = nearest.Row(0);
    std::uint32_t* allColours = colours.Row(0);
    for (int i = 0; i < count; i += 8) {
        auto depth = LoadLanes<EightShorts>(own + i), beside = LoadLanes<EightShorts>(near + i);
        EightShorts isInk = (beside + step < depth) | ((depth == noDepth) & (beside < noDepth));
        StoreLanes((beside & isInk) | (depth & ~isInk), own + i);
        inkColours.Where(isInk, EightColours::Load(allColours + i)).Store(allColours + i);
    }
}

}    // namespace engine
