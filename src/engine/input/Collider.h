#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <optional>
#include <vector>

namespace engine {

// An upright box in the world.
struct Bounds {
    Vector3 min, max;
    Vector3 Centre() const { return (min + max) / 2; }
    bool Contains(Vector3 point) const;
};

// A box that rays and fingers hit. It turns and grows with its object.
class Collider : public Component {
public:
    Collider() = default;
    explicit Collider(Vector3 size, Vector3 centre = {}) : size(size), centre(centre) {}

    Vector3 size{1, 1, 1}, centre;    // in the object's own space
    int pickOrder = 0;                // under a finger the highest is taken, then the nearest

    // These also work while the object is inactive.
    Bounds WorldBounds() const;
    Vector3 ClosestPoint(Vector3 world) const;    // the point itself when it lies inside

    // Where two boxes that feel each other overlap, both are told once a frame. The end is also told when one of
    // them stops working.
    bool feelsOthers = false;
    Event<Collider&> OnOverlapBegan, OnOverlapStays, OnOverlapEnded;

    void OnEnable() override;
    void OnDisable() override;
};

struct RayHit {
    Collider* collider;
    Vector3 point;
    float distance;
};

// All working colliders, each where its object is at this moment: The<Colliders>().
class Colliders {
public:
    Colliders();

    // The nearest box on one of these layers that the ray enters.
    std::optional<RayHit> CastRay(const Ray& ray, std::uint32_t layers = Layers::all) const;

    // Every box that a ball touches on its way, nearest first. Corners count as if they were as wide as the ball.
    std::vector<RayHit> CastBall(const Ray& ray, float radius, float length, std::uint32_t layers = Layers::all) const;

    // What the main camera shows at a point of the screen.
    Collider* Pick(Vector2 screen, std::uint32_t layers = Layers::all) const;

private:
    friend class Collider;
    struct Pair {
        Ref<Collider> first, second;
        bool operator==(const Pair&) const = default;
    };
    std::vector<RayHit> Cast(const Ray& ray, float radius, float from, float to, std::uint32_t layers) const;
    void FindOverlaps();
    void Remove(Collider& collider);
    static void Tell(Event<Collider&> Collider::* event, const Pair& pair);

    std::vector<Collider*> working;
    std::vector<Pair> touching;
    Connections connections;
};

}    // namespace engine
