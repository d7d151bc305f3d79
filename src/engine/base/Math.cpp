#include "Math.h"

namespace engine {

Vector3 Rotation::Angles() const {
    Vector3 forward = *this * Vector3{0, 0, 1};
    float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f)), yaw, roll;
    if (std::abs(forward.y) < 0.99999f) {
        yaw = std::atan2(forward.x, forward.z);
        Vector3 right = *this * Vector3{1, 0, 0}, up = *this * Vector3{0, 1, 0};
        roll = std::atan2(right.y, up.y);
    } else {
        // Looking straight up or down, yaw and roll are the same turn.
        Vector3 right = *this * Vector3{1, 0, 0};
        yaw = std::atan2(-right.z, right.x);
        roll = 0;
    }
    auto whole = [](float radians) {
        float degrees = std::fmod(Degrees(radians), 360.0f);
        return degrees < -1e-4f ? degrees + 360 : std::abs(degrees);
    };
    return {whole(pitch), whole(yaw), whole(roll)};
}

Rotation Mix(Rotation a, Rotation b, float part) {
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    if (cosine < 0) {
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }
    float ofA = 1 - part, ofB = part;
    if (cosine < 0.9995f) {
        float angle = std::acos(cosine), sine = std::sin(angle);
        ofA = std::sin(ofA * angle) / sine;
        ofB = std::sin(ofB * angle) / sine;
    }
    Rotation mixed{a.x * ofA + b.x * ofB, a.y * ofA + b.y * ofB, a.z * ofA + b.z * ofB, a.w * ofA + b.w * ofB};
    float length = std::sqrt(mixed.x * mixed.x + mixed.y * mixed.y + mixed.z * mixed.z + mixed.w * mixed.w);
    return {mixed.x / length, mixed.y / length, mixed.z / length, mixed.w / length};
}

Matrix Matrix::Inverse() const {
    float volume = Dot(Cross(right, up), forward);
    if (volume == 0) return {{}, {}, {}, {}};
    Vector3 x = Cross(up, forward) / volume, y = Cross(forward, right) / volume, z = Cross(right, up) / volume;
    Matrix inverse{{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}, {}};
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

}    // namespace engine
