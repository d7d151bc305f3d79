#include "Collider.h"

#include "engine/base/Process.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <limits>

namespace engine {

bool Bounds::Contains(Vector3 point) const {
    return point.x >= min.x && point.y >= min.y && point.z >= min.z && point.x <= max.x && point.y <= max.y &&
           point.z <= max.z;
}

namespace {

// A collider's box in the world.
struct Box {
    explicit Box(const Collider& collider) {
        auto& object = collider.Host();
        auto rotation = object.WorldRotation();
        auto extent = object.WorldScale() * collider.size / 2;
        centre = object.ToWorld().Point(collider.centre);
        axes = {rotation * Vector3{1, 0, 0}, rotation * Vector3{0, 1, 0}, rotation * Vector3{0, 0, 1}};
        half = {std::abs(extent.x), std::abs(extent.y), std::abs(extent.z)};
    }

    // How far it reaches to both sides of its centre.
    float Reach(Vector3 direction) const {
        float reach = 0;
        for (int i = 0; i < 3; ++i) reach += std::abs(Dot(direction, axes[i])) * half[i];
        return reach;
    }

    Vector3 centre;
    std::array<Vector3, 3> axes;
    std::array<float, 3> half;
};

struct Passage {
    float enter = -std::numeric_limits<float>::infinity(), leave = std::numeric_limits<float>::infinity();
};

std::optional<Passage> Through(const Box& box, const Ray& ray, float radius) {
    Passage passage;
    for (int i = 0; i < 3; ++i) {
        float half = box.half[i] + radius;
        float offset = Dot(box.axes[i], box.centre - ray.origin), speed = Dot(box.axes[i], ray.direction);
        if (std::abs(speed) < 1e-6f) {
            if (std::abs(offset) > half) return {};
            continue;
        }
        float middle = offset / speed, time = half / std::abs(speed);
        passage.enter = std::max(passage.enter, middle - time);
        passage.leave = std::min(passage.leave, middle + time);
    }
    if (passage.enter > passage.leave) return {};
    return passage;
}

// Two boxes are apart when a plane fits between them: along a side of either, or along an edge of each.
bool Overlap(const Box& a, const Box& b) {
    auto apart = [&](Vector3 axis) { return std::abs(Dot(axis, b.centre - a.centre)) > a.Reach(axis) + b.Reach(axis); };
    if (std::ranges::any_of(a.axes, apart) || std::ranges::any_of(b.axes, apart)) return false;
    for (auto ofA : a.axes)
        for (auto ofB : b.axes)
            if (apart(Cross(ofA, ofB))) return false;
    return true;
}

}    // namespace

Bounds Collider::WorldBounds() const {
    Box box(*this);
    Vector3 reach{box.Reach({1, 0, 0}), box.Reach({0, 1, 0}), box.Reach({0, 0, 1})};
    return {box.centre - reach, box.centre + reach};
}

Vector3 Collider::ClosestPoint(Vector3 world) const {
    Box box(*this);
    Vector3 closest = box.centre;
    for (int i = 0; i < 3; ++i)
        closest += box.axes[i] * std::clamp(Dot(box.axes[i], world - box.centre), -box.half[i], box.half[i]);
    return closest;
}

void Collider::OnEnable() { The<Colliders>().working.push_back(this); }

void Collider::OnDisable() { The<Colliders>().Remove(*this); }

Colliders::Colliders() {
    connections += Process::Current().On(Phase::Physics).Subscribe(this, &Colliders::FindOverlaps);
}

std::vector<RayHit> Colliders::Cast(const Ray& ray, float radius, float from, float to, std::uint32_t layers) const {
    std::vector<RayHit> hits;
    for (auto* collider : working) {
        if (!(layers >> collider->Host().layer & 1)) continue;
        auto passage = Through(Box(*collider), ray, radius);
        if (!passage || passage->leave < 0 || passage->enter < from || passage->enter > to) continue;
        float distance = std::max(0.0f, passage->enter);
        hits.push_back({collider, ray.origin + ray.direction * distance, distance});
    }
    std::ranges::sort(hits, {}, [](const RayHit& hit) { return std::pair(hit.distance, hit.collider->Id()); });
    return hits;
}

static constexpr float endless = std::numeric_limits<float>::infinity();

std::optional<RayHit> Colliders::CastRay(const Ray& ray, std::uint32_t layers) const {
    auto hits = Cast(ray, 0, 0, endless, layers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<RayHit> Colliders::CastBall(const Ray& ray, float radius, float length, std::uint32_t layers) const {
    return Cast(ray, radius, -endless, length, layers);
}

Collider* Colliders::Pick(Vector2 screen, std::uint32_t layers) const {
    auto* camera = Camera::Main();
    if (!camera) return nullptr;
    auto hits = Cast(camera->RayThrough(screen), 0, 0, endless, layers);
    auto first = std::ranges::max_element(hits, {}, [](const RayHit& hit) { return hit.collider->pickOrder; });
    return first == hits.end() ? nullptr : first->collider;
}

void Colliders::FindOverlaps() {
    std::vector<Ref<Collider>> feeling;
    for (auto* collider : working)
        if (collider->feelsOthers) feeling.push_back(collider);

    for (std::size_t i = 0; i < feeling.size(); ++i)
        for (std::size_t j = i + 1; j < feeling.size(); ++j) {
            Pair pair{feeling[i], feeling[j]};
            auto& [first, second] = pair;
            // A handler that was called for an earlier pair may have ended one of these.
            if (!first || !second || !first->IsWorking() || !second->IsWorking()) continue;
            auto known = std::ranges::find(touching, pair);
            if (Overlap(Box(*first), Box(*second))) {
                bool begins = known == touching.end();
                if (begins) touching.push_back(pair);
                Tell(begins ? &Collider::OnOverlapBegan : &Collider::OnOverlapStays, pair);
            } else if (known != touching.end()) {
                touching.erase(known);
                Tell(&Collider::OnOverlapEnded, pair);
            }
        }
}

void Colliders::Remove(Collider& collider) {
    std::erase(working, &collider);
    auto ended = std::ranges::partition(
        touching, [&](const Pair& pair) { return pair.first.Get() != &collider && pair.second.Get() != &collider; });
    std::vector<Pair> pairs(ended.begin(), ended.end());
    touching.erase(ended.begin(), ended.end());
    for (auto& pair : pairs) Tell(&Collider::OnOverlapEnded, pair);
}

void Colliders::Tell(Event<Collider&> Collider::* event, const Pair& pair) {
    auto tell = [event](const Ref<Collider>& one, const Ref<Collider>& other) {
        if (one && other) ((*one).*event).Raise(*other);
    };
    tell(pair.first, pair.second);
    tell(pair.second, pair.first);
}

}    // namespace engine
