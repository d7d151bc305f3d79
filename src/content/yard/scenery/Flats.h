#pragma once

#include "content/yard/scenery/Site.h"
#include "engine/base/Random.h"

// What the ground is painted with. All of it lies at height 0, and later covers earlier.
namespace game::yard {

Contour Blotch(Vector2 centre, Vector2 radii, int seed);
Contour Plot(Vector2 size, float margin);    // a wavy edge around the rectangle from the origin to `size`
Contour Widened(const Contour& contour, float by);

Shape Edged(const Contour& contour, Colour inside, Colour edge, float width = 0.22f);
Shape Spot(Vector2 centre, float radius, Colour colour, int points = 8);
Shape Panel(Rect area, Colour colour, float cornerRadius = 0);
Shape Ribbon(const Way& way, float width, Colour colour);    // with round ends
Shape Loop(const Contour& contour, float width, Colour colour);
Shape Haze(Vector2 centre, float radius, Colour colour);    // fades towards its edge
Shape Paving(Rect area, float stoneSize, std::vector<Colour> colours);

// Small marks around the origin.
Shape Daisy(Colour petals = white);
Shape Blades(Colour colour);
Shape Pebble(Colour colour);
Shape Paw(Colour colour);

// Spreads the marks over the area in turn, evenly but not in rows, about `spacing` apart.
Shape Sprinkled(Rect area, float spacing, const std::vector<Shape>& marks);

}    // namespace game::yard
