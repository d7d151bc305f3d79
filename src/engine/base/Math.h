#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

constexpr float pi = 3.14159265f;
constexpr float Radians(float degrees) { return degrees * (pi / 180); }
constexpr float Degrees(float radians) { return radians * (180 / pi); }
constexpr float Mix(float a, float b, float part) { return a + (b - a) * part; }

// Positions, sizes and directions. In the world x points right, y up and z away from the viewer.
// Two vectors are equal when less than 0.00001 lies between them.
struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    constexpr Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    constexpr Vector3& operator*=(float b) { return *this = *this * b; }
    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float b) { return {a.x * b, a.y * b, a.z * b}; }
    friend constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vector3 operator/(Vector3 a, float b) { return {a.x / b, a.y / b, a.z / b}; }
    friend constexpr bool operator==(Vector3 a, Vector3 b) { return (a - b).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector3 Unit() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
};

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    constexpr explicit Vector2(Vector3 v) : x(v.x), y(v.y) {}
    constexpr operator Vector3() const { return {x, y, 0}; }

    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float b) { return {a.x * b, a.y * b}; }
    friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vector2 operator/(Vector2 a, float b) { return {a.x / b, a.y / b}; }
    friend constexpr bool operator==(Vector2 a, Vector2 b) { return (a - b).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Unit() const { return Vector2(Vector3(*this).Unit()); }
};

constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr Vector3 Mix(Vector3 a, Vector3 b, float part) { return a + (b - a) * part; }
constexpr Vector2 Mix(Vector2 a, Vector2 b, float part) { return a + (b - a) * part; }

// A turn in space. Angles are in degrees: a positive turn about z is counter-clockwise on the screen, and a
// positive yaw (about y) is clockwise when seen from above.
struct Rotation {
    float x = 0, y = 0, z = 0, w = 1;

    static Rotation About(Vector3 unitAxis, float degrees) {
        float half = Radians(degrees) / 2, sine = std::sin(half);
        return {unitAxis.x * sine, unitAxis.y * sine, unitAxis.z * sine, std::cos(half)};
    }
    static Rotation AboutZ(float degrees) { return About({0, 0, 1}, degrees); }
    static Rotation Yaw(float degrees) { return About({0, 1, 0}, degrees); }
    // First about z, then about x, then about y.
    static Rotation Of(Vector3 degrees) { return Yaw(degrees.y) * About({1, 0, 0}, degrees.x) * AboutZ(degrees.z); }
    Vector3 Angles() const;    // what Of() takes, each from 0 up to 360

    friend constexpr Rotation operator*(Rotation a, Rotation b) {
        return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
                a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
    }
    friend constexpr Vector3 operator*(Rotation r, Vector3 v) {
        Vector3 axis{r.x, r.y, r.z}, twice = Cross(axis, v) * 2;
        return v + twice * r.w + Cross(axis, twice);
    }
    constexpr Rotation Inverse() const { return {-x, -y, -z, w}; }
    friend bool operator==(Rotation a, Rotation b) {
        return std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w) > 1 - 1e-6f;
    }
};
Rotation Mix(Rotation a, Rotation b, float part);    // the shorter way

// Where the axes and the origin of one space lie in another.
struct Matrix {
    Vector3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin;

    static Matrix Of(Vector3 position, Rotation rotation, Vector3 scale) {
        return {rotation * Vector3{scale.x, 0, 0}, rotation * Vector3{0, scale.y, 0}, rotation * Vector3{0, 0, scale.z},
                position};
    }
    constexpr Vector3 Direction(Vector3 v) const { return right * v.x + up * v.y + forward * v.z; }
    constexpr Vector3 Point(Vector3 v) const { return Direction(v) + origin; }
    friend constexpr Matrix operator*(const Matrix& a, const Matrix& b) {
        return {a.Direction(b.right), a.Direction(b.up), a.Direction(b.forward), a.Point(b.origin)};
    }
    Matrix Inverse() const;    // all zero when an axis has no length
};

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Colour Hex(std::uint32_t rgb, float alpha = 1) {
        return {(rgb >> 16 & 255) / 255.0f, (rgb >> 8 & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
    }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Colour operator*(Colour a, Colour b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
    constexpr bool operator==(const Colour&) const = default;
};
constexpr Colour Mix(Colour a, Colour b, float part) {
    return {Mix(a.r, b.r, part), Mix(a.g, b.g, part), Mix(a.b, b.b, part), Mix(a.a, b.a, part)};
}

// An upright rectangle, by its lower left corner and its size.
struct Rect {
    Vector2 position, size;

    static constexpr Rect Around(Vector2 centre, Vector2 size) { return {centre - size / 2, size}; }
    static constexpr Rect Between(Vector2 least, Vector2 most) { return {least, most - least}; }
    constexpr Vector2 Min() const { return position; }
    constexpr Vector2 Max() const { return position + size; }
    constexpr Vector2 Centre() const { return position + size / 2; }
    constexpr Vector2 At(Vector2 part) const {
        return position + size * part;
    }    // {0, 0} lower left, {1, 1} upper right
    constexpr bool Contains(Vector2 point) const {
        return point.x >= position.x && point.y >= position.y && point.x < Max().x && point.y < Max().y;
    }
    constexpr Rect Common(Rect other) const {
        Vector2 least{std::max(Min().x, other.Min().x), std::max(Min().y, other.Min().y)};
        Vector2 most{std::min(Max().x, other.Max().x), std::min(Max().y, other.Max().y)};
        return Between(least, {std::max(least.x, most.x), std::max(least.y, most.y)});
    }
    constexpr bool operator==(const Rect&) const = default;
};

}    // namespace engine
