#include "Contours.h"

#include <numeric>

namespace engine {
namespace {

// Positive when c lies to the left of the way from a to b.
float Leftness(Vector2 a, Vector2 b, Vector2 c) { return Cross(b - a, c - a).z; }

}    // namespace

std::vector<Vector2> ArcPoints(Vector2 centre, float radius, float fromDegrees, float toDegrees, int steps) {
    std::vector<Vector2> points;
    for (int i = 0; i <= steps; ++i) {
        float angle = Radians(Mix(fromDegrees, toDegrees, static_cast<float>(i) / static_cast<float>(steps)));
        points.push_back(centre + Vector2{std::cos(angle), std::sin(angle)} * radius);
    }
    return points;
}

Contour CircleContour(float radius, int points) {
    Contour circle = ArcPoints({}, radius, 90, 450, points);
    circle.pop_back();
    return circle;
}

Contour RectangleContour(Vector2 size, float cornerRadius) {
    Contour rectangle;
    float angle = 0;
    for (Vector2 side : {Vector2{1, 1}, {-1, 1}, {-1, -1}, {1, -1}}) {
        Vector2 centre = side * (size / 2 - Vector2{cornerRadius, cornerRadius});
        for (Vector2 point : ArcPoints(centre, cornerRadius, angle, angle + 90, 3))
            if (rectangle.empty() || (point != rectangle.back() && point != rectangle.front()))
                rectangle.push_back(point);
        angle += 90;
    }
    return rectangle;
}

Contour StarContour(int tips, float radius, float innerRadius) {
    Contour star = CircleContour(1, tips * 2);
    for (std::size_t i = 0; i < star.size(); ++i) star[i] = star[i] * (i % 2 == 0 ? radius : innerRadius);
    return star;
}

Contour ArchContour(float width, float height) {
    Contour arch = ArcPoints({0, height - width / 2}, width / 2, 0, 180, 8);
    arch.insert(arch.begin(), {width / 2, 0});
    arch.push_back({-width / 2, 0});
    return arch;
}

Contour Rounded(const Contour& contour, int times) {
    if (times <= 0) return contour;
    Contour rounded;
    for (std::size_t i = 0; i < contour.size(); ++i)
        for (float part : {0.25f, 0.75f}) rounded.push_back(Mix(contour[i], contour[(i + 1) % contour.size()], part));
    return Rounded(rounded, times - 1);
}

float SignedArea(const Contour& contour) {
    float twice = 0;
    for (std::size_t i = 2; i < contour.size(); ++i) twice += Leftness(contour[0], contour[i - 1], contour[i]);
    return twice / 2;
}

// Cuts off one corner after the other that points outwards and has no other point inside it.
std::vector<std::array<int, 3>> Triangulate(const Contour& contour) {
    std::vector<int> left(contour.size());
    std::iota(left.begin(), left.end(), 0);
    if (SignedArea(contour) < 0) std::ranges::reverse(left);

    std::vector<std::array<int, 3>> triangles;
    for (std::size_t at = 0, failures = 0; left.size() >= 3 && failures < left.size(); at = (at + 1) % left.size()) {
        std::array ear{left[(at + left.size() - 1) % left.size()], left[at], left[(at + 1) % left.size()]};
        Vector2 a = contour[ear[0]], b = contour[ear[1]], c = contour[ear[2]];
        auto isInside = [&](int index) {
            Vector2 point = contour[index];
            return Leftness(a, b, point) >= 0 && Leftness(b, c, point) >= 0 && Leftness(c, a, point) >= 0 &&
                   point != a && point != b && point != c;
        };
        float area = Leftness(a, b, c);
        if (area < 0 || (area > 0 && std::ranges::any_of(left, isInside))) {
            ++failures;
            continue;
        }
        if (area > 0) triangles.push_back(ear);
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(at));
        failures = 0;
    }
    return triangles;
}

}    // namespace engine
