#pragma once

#include "engine/base/Math.h"

#include <array>
#include <vector>

namespace engine {

// The edge of a flat figure, either way round. It doesn't cross itself, and its last point is joined to its first.
using Contour = std::vector<Vector2>;

Contour CircleContour(float radius, int points = 16);
Contour RectangleContour(Vector2 size, float cornerRadius = 0);    // around the origin
Contour StarContour(int tips, float radius, float innerRadius);    // one tip points up
Contour ArchContour(float width, float height);                    // a doorway that stands on the origin

// Cuts off every corner, which doubles the points: a few points, rounded twice, make a pond.
Contour Rounded(const Contour& contour, int times = 1);

// Points of a circle, both ends included. Angles count from the x axis towards the y axis.
std::vector<Vector2> ArcPoints(Vector2 centre, float radius, float fromDegrees, float toDegrees, int steps);

float SignedArea(const Contour& contour);                               // positive when it runs counter-clockwise
std::vector<std::array<int, 3>> Triangulate(const Contour& contour);    // by the indices of its points

}    // namespace engine
