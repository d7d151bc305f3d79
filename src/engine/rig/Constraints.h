#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <optional>
#include <vector>

// What places an object by others. They act in the late step, on the pose that the animators have made.
namespace engine {

// The turn that points the z axis along a direction and keeps the x axis level.
Rotation LookRotation(Vector3 direction);

// Carries its object along as if that were a child of the sources.
class ParentConstraint : public Component {
public:
    struct Source {
        Ref<SceneObject> object;
        float weight = 1;
        Vector3 translationOffset;    // in units of the world, along the source's axes
        Vector3 rotationOffset;       // degrees
    };

    std::vector<Source> sources;
    float weight = 1;    // 0 leaves the object where it was when the constraint became active

    // When the constraint is switched off, its object stays where it is.
    bool IsActive() const { return rest.has_value(); }
    void Active(bool value);

    void OnLateFrame() override;

private:
    struct Pose {
        Vector3 position;
        Rotation rotation;
    };
    std::optional<Pose> rest;    // in the parent's space
};

// Turns a joint, such as a head, towards a target, on top of its pose. It turns to and fro smoothly.
class LookAtConstraint : public Component {
public:
    Ref<SceneObject> joint;    // looks along its z axis
    Ref<SceneObject> target;
    bool looks = true;
    float weight = 1;
    float mostYaw = 60, mostPitch = 30;    // degrees
    float damping = 0.25f;                 // seconds in which it makes most of a turn

    void OnLateFrame() override;

private:
    Vector2 WantedTurn() const;

    Vector2 turn;               // pitch and yaw
    Rotation posed, written;    // the joint's own turn, without and with ours
};

}    // namespace engine
