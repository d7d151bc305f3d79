#pragma once

#include "engine/base/Math.h"
#include "engine/motion/Tween.h"

#include <vector>

namespace engine {

class SceneObject;

// Tweens of an object's place. Each begins where the object is at its first step, and ends with the object.

enum class Axis { X, Y, Z };

TweenPlan Move(SceneObject& object, Vector3 to, double seconds);    // in the world
TweenPlan Move(SceneObject& object, Axis axis, float to, double seconds);
TweenPlan MoveLocal(SceneObject& object, Vector3 to, double seconds);
TweenPlan MoveLocal(SceneObject& object, Axis axis, float to, double seconds);

// Along a smooth line through these points of the world, at an even speed.
TweenPlan MovePath(SceneObject& object, std::vector<Vector3> points, double seconds);

// Moves in arcs of this height.
TweenPlan Jump(SceneObject& object, Vector3 to, float height, int jumps, double seconds);
TweenPlan JumpLocal(SceneObject& object, Vector3 to, float height, int jumps, double seconds);

TweenPlan Rotate(SceneObject& object, Rotation to, double seconds);          // in the world, the shorter way
TweenPlan RotateBy(SceneObject& object, Vector3 degrees, double seconds);    // about its own axes, also full turns

TweenPlan Scale(SceneObject& object, Vector3 to, double seconds);
TweenPlan Scale(SceneObject& object, float to, double seconds);

// Swings out by the punch and back through the start, less far every time. With an elasticity of 0 it doesn't swing
// to the other side at all, with 1 as far as to the first.
TweenPlan PunchPosition(SceneObject& object, Vector3 punch, double seconds, int vibrato = 10, float elasticity = 1);
TweenPlan PunchScale(SceneObject& object, Vector3 punch, double seconds, int vibrato = 10, float elasticity = 1);

struct Shaking {
    int vibrato = 10;         // how often it changes its direction
    float randomness = 90;    // by how many degrees it may miss the opposite direction
    bool fadesOut = true;
};
TweenPlan ShakePosition(SceneObject& object, Vector3 strength, double seconds, Shaking shaking = {});
TweenPlan ShakeRotation(SceneObject& object, Vector3 degrees, double seconds, Shaking shaking = {});

}    // namespace engine
