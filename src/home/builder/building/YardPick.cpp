#include "YardPick.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/elements/AbstractDogObject.h"
#include "home/builder/elements/BuilderElement3D.h"

#include <array>
#include <limits>

namespace game {
namespace {

constexpr float fingertip = 0.015f;    // its radius, as a part of the screen's height
constexpr float nowhere = std::numeric_limits<float>::infinity();

// A triangle's corners on the screen: x and y in pixels, z in units from the camera.
using SeenTriangle = std::array<Vector3, 3>;

bool Touches(const SeenTriangle& corners, Vector2 finger, float radius) {
    int left = 0, right = 0;
    for (int i = 0; i < 3; ++i) {
        Vector2 from = Vector2(corners[i]) - finger, side = Vector2(corners[(i + 1) % 3]) - finger - from;
        float along = std::clamp(-Dot(from, side) / std::max(side.SquaredLength(), 1e-6f), 0.0f, 1.0f);
        if ((from + side * along).SquaredLength() < radius * radius) return true;
        ++(Cross(from, side).z > 0 ? left : right);
    }
    return left == 0 || right == 0;
}

float DistanceWhereTouched(const BuilderElement3D& element, const Camera& camera, Vector2 finger) {
    float nearest = nowhere, radius = fingertip * camera.PixelSize().y;
    for (auto* renderer : element.Host().FindAllBelow<MeshRenderer>()) {
        Matrix toScreen = camera.WorldToScreen() * renderer->Host().ToWorld();
        std::vector<Vector3> seen;
        for (auto& corner : renderer->mesh->Corners()) seen.push_back(toScreen.Point(corner.position));
        auto& triangles = renderer->mesh->Triangles();
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            SeenTriangle corners{seen[triangles[i]], seen[triangles[i + 1]], seen[triangles[i + 2]]};
            if (Touches(corners, finger, radius))
                nearest = std::min(nearest, (corners[0].z + corners[1].z + corners[2].z) / 3);
        }
    }
    return nearest;
}

}    // namespace

std::optional<RayHit> PickInYard(const Camera& camera, Vector2 finger, std::uint32_t layers) {
    auto hits = The<Colliders>().CastBall(camera.RayThrough(finger), 0, nowhere, layers);
    std::erase_if(hits, [](const RayHit& hit) { return hit.point.y < -0.05f; });    // the ground hides it
    if (hits.empty()) return {};
    auto distance = [&](const RayHit& hit) {
        auto& object = hit.collider->Host();
        if (auto* element = object.Find<BuilderElement3D>()) return DistanceWhereTouched(*element, camera, finger);
        return object.FindAbove<YardDog>() ? hit.distance : nowhere;
    };
    return std::ranges::min(hits, {}, distance);
}

Vector3 GroundUnder(const Camera& camera, Vector2 finger) {
    auto ray = camera.RayThrough(finger);
    Vector3 point = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
    return {point.x, 0, point.z};
}

}    // namespace game
