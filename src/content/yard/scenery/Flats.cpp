#include "Flats.h"

namespace game::yard {

static Mesh::Corner FlatCorner(Vector2 place, Colour colour) { return {OnGround(place), {0, 1, 0}, colour}; }

static Vector2 RightOf(Vector2 from, Vector2 to) { return Vector2{to.y - from.y, from.x - to.x}.Unit(); }

static Shape Between(const Way& left, const Way& right, Colour colour) {
    Shape strip;
    for (std::size_t i = 1; i < left.size(); ++i)
        strip.AddFace(std::array{FlatCorner(left[i - 1], colour), FlatCorner(left[i], colour),
                                 FlatCorner(right[i], colour), FlatCorner(right[i - 1], colour)});
    return strip;
}

// ---- Outlines

Contour Blotch(Vector2 centre, Vector2 radii, int seed) {
    Random random(seed);
    Contour blotch = CircleContour(1, 8);
    for (auto& point : blotch) point = centre + point * radii * random.Range(0.88f, 1.2f);
    return Rounded(blotch, 2);
}

Contour Plot(Vector2 size, float margin) {
    Random random(static_cast<int>(size.x * size.y));
    Rect area = Grown({{}, size}, margin);
    const Contour corners{area.At({0, 0}), area.At({1, 0}), area.At({1, 1}), area.At({0, 1})};
    Contour plot;
    for (std::size_t side = 0; side < 4; ++side) {
        Vector2 from = corners[side], to = corners[(side + 1) % 4];
        for (float part : {0.0f, 0.17f, 0.34f, 0.5f, 0.66f, 0.83f})
            plot.push_back(Mix(from, to, part) + RightOf(from, to) * random.Range(-0.3f, 0.45f));
    }
    return Rounded(plot, 2);
}

Contour Widened(const Contour& contour, float by) {
    if (SignedArea(contour) < 0) by = -by;
    Contour wider;
    for (std::size_t i = 0, count = contour.size(); i < count; ++i)
        wider.push_back(contour[i] + RightOf(contour[(i + count - 1) % count], contour[(i + 1) % count]) * by);
    return wider;
}

// ---- Areas and lines

Shape Edged(const Contour& contour, Colour inside, Colour edge, float width) {
    return {Loop(contour, width * 2, edge), Patch(contour, inside)};
}

Shape Spot(Vector2 centre, float radius, Colour colour, int points) {
    std::vector<Mesh::Corner> face;
    for (Vector2 point : CircleContour(radius, points)) face.push_back(FlatCorner(centre + point, colour));
    Shape spot;
    spot.AddFace(face);
    return spot;
}

Shape Panel(Rect area, Colour colour, float cornerRadius) {
    return Patch(RectangleContour(area.size, cornerRadius), colour).At(OnGround(area.Centre()));
}

Shape Ribbon(const Way& way, float width, Colour colour) {
    Way left, right;
    for (std::size_t i = 0; i < way.size(); ++i) {
        Vector2 aside = RightOf(way[i == 0 ? 0 : i - 1], way[std::min(i + 1, way.size() - 1)]) * (width / 2);
        left.push_back(way[i] - aside);
        right.push_back(way[i] + aside);
    }
    int points = width > 0.5f ? 16 : 6;
    return {Between(left, right, colour), Spot(way.front(), width / 2, colour, points),
            Spot(way.back(), width / 2, colour, points)};
}

Shape Loop(const Contour& contour, float width, Colour colour) {
    Way inner = Widened(contour, -width / 2), outer = Widened(contour, width / 2);
    inner.push_back(inner.front());
    outer.push_back(outer.front());
    return Between(inner, outer, colour);
}

Shape Haze(Vector2 centre, float radius, Colour colour) {
    Contour rim = CircleContour(radius, 14);
    Shape haze;
    for (std::size_t i = 0; i < rim.size(); ++i)
        haze.AddFace(std::array{FlatCorner(centre, colour), FlatCorner(centre + rim[i], colour.WithAlpha(0)),
                                FlatCorner(centre + rim[(i + 1) % rim.size()], colour.WithAlpha(0))});
    return haze;
}

Shape Paving(Rect area, float stoneSize, std::vector<Colour> colours) {
    Shape stone = Patch(RectangleContour(Vector2{0.9f, 0.9f} * stoneSize, stoneSize * 0.14f), white), paving;
    std::size_t column = 0;
    for (float x = area.Min().x + stoneSize / 2; x < area.Max().x; x += stoneSize) {
        std::size_t which = column++;
        for (float z = area.Min().y + stoneSize / 2; z < area.Max().y; z += stoneSize)
            paving += stone.Painted(colours[which++ % colours.size()]).At({x, 0, z});
    }
    return paving;
}

// ---- Small marks on the ground

Shape Daisy(Colour petals) {
    return {Spot({0, 0.1f}, 0.075f, petals, 5).Around(5), Spot({}, 0.06f, petals == yellow ? orange : yellow, 5)};
}

// The blades are drawn out along the line of sight, so that they seem to stand.
Shape Blades(Colour colour) {
    Shape side = Patch({{0.05f, 0}, {0.15f, 0}, {0.2f, 0.34f}}, colour);
    return Shape{Patch({{-0.05f, 0}, {0.05f, 0}, {0, 0.5f}}, colour), side.Mirrored()}.Turned({0, viewAngles.y, 0});
}

Shape Pebble(Colour colour) {
    return {Spot({0.03f, -0.05f}, 0.15f, Darker(colour, 0.22f), 6), Spot({0.03f, 0.02f}, 0.13f, colour, 6)};
}

Shape Paw(Colour colour) {
    return {Spot({0, -0.12f}, 0.26f, colour, 16), Spot({0.14f, 0.32f}, 0.115f, colour, 12).Mirrored(),
            Spot({0.37f, 0.12f}, 0.11f, colour, 12).Mirrored()};
}

Shape Sprinkled(Rect area, float spacing, const std::vector<Shape>& marks) {
    Random random(static_cast<int>(area.size.x * spacing * 100));
    Shape all;
    std::size_t count = 0;
    for (float x = area.Min().x; x + spacing <= area.Max().x; x += spacing)
        for (float z = area.Min().y; z + spacing <= area.Max().y; z += spacing) {
            Vector2 place{x + random.Value() * spacing, z + random.Value() * spacing};
            all += marks[count++ % marks.size()].At(OnGround(place));
        }
    return all;
}

}    // namespace game::yard
