#include "Posing.h"

#include "engine/scene/SceneObject.h"

namespace engine {

using Track = AnimatorTable::Track;

static Vector3 Get(const SceneObject& object, AnimatorTable::Property property) {
    switch (property) {
    case AnimatorTable::Property::Position: return object.LocalPosition();
    case AnimatorTable::Property::Rotation: return object.LocalRotation().Angles();
    case AnimatorTable::Property::Scale: return object.LocalScale();
    }
    return {};
}

static void Set(SceneObject& object, AnimatorTable::Property property, Vector3 value) {
    switch (property) {
    case AnimatorTable::Property::Position: return object.LocalPosition(value);
    case AnimatorTable::Property::Rotation: return object.LocalRotation(Rotation::Of(value));
    case AnimatorTable::Property::Scale: return object.LocalScale(value);
    }
}

static Vector3 Blend(AnimatorTable::Property property, Vector3 a, Vector3 b, float part) {
    if (part >= 1) return b;
    if (part <= 0) return a;
    return property == AnimatorTable::Property::Rotation ? Mix(Rotation::Of(a), Rotation::Of(b), part).Angles()
                                                         : Mix(a, b, part);
}

// Slow at every key, as a swing is at its ends.
static Vector3 At(const std::vector<AnimatorTable::Key>& keys, double time) {
    auto next = std::ranges::upper_bound(keys, time, {}, &AnimatorTable::Key::time);
    if (next == keys.begin()) return next->value;
    auto& from = *std::prev(next);
    if (next == keys.end()) return from.value;
    auto part = static_cast<float>((time - from.time) / (next->time - from.time));
    return Mix(from.value, next->value, part * part * (3 - 2 * part));
}

static const Track* TrackOf(const AnimatorTable::State* state, const std::string& child,
                            AnimatorTable::Property property) {
    if (!state) return nullptr;
    auto track = std::ranges::find_if(state->pose, [&](const Track& other) {
        return other.property == property && other.child == child && !other.keys.empty();
    });
    return track == state->pose.end() ? nullptr : &*track;
}

Posing::Joint& Posing::JointOf(SceneObject& root, const Track& track) {
    for (auto& joint : joints)
        if (joint.property == track.property && joint.child == track.child) return joint;
    auto* object = track.child.empty() ? &root : root.FindChild(track.child);
    if (!object) LogWarning("[Animator] " + root.name + " has no " + track.child + " to move");
    return joints.emplace_back(track.child, track.property, object, object ? Get(*object, track.property) : Vector3());
}

void Posing::Apply(SceneObject& root, std::span<const Layer> layers) {
    for (auto& layer : layers)
        for (auto& track : layer.state->pose) JointOf(root, track);
    for (auto& joint : joints) {
        if (!joint.object) continue;
        bool isNamed = false;
        auto value = joint.rest;
        for (auto& layer : layers) {
            auto* track = TrackOf(layer.state, joint.child, joint.property);
            auto* before = TrackOf(layer.before, joint.child, joint.property);
            if (!track && !before) continue;
            isNamed = true;
            auto from = before ? At(before->keys, layer.timeBefore) : value;
            auto to = track ? At(track->keys, layer.time) : value;
            value = Blend(joint.property, value, Blend(joint.property, from, to, layer.progress), layer.weight);
        }
        if (isNamed) Set(*joint.object, joint.property, value);
    }
}

}    // namespace engine
