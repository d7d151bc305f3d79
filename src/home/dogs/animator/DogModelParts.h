#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Animator;
}

// Small components that go with a dog's animator.
namespace game {

enum class AnimatorState {
    Stand,
    Spawn,
    Locomotion,
    LieToSit,
    Sit,
    SitToLie,
    IdleToSit,
    SitToIdle,
    LieToSleep,
    SleepToLie,
    LieToIdle,
    Lie,
    IdleToLie,
    Sleep,
    Toys
};

// What the animator below it is doing, as far as its states say so.
class DogAnimatorInfo : public Component {
public:
    void ChangeState(AnimatorState newState) { previousAnimatorState = std::exchange(currentAnimatorState, newState); }

    AnimatorState currentAnimatorState{}, previousAnimatorState{};
};

// Goes along with an animated bone, without its pitch and roll: where an animation has taken the dog.
class DogPivot : public Component {
public:
    void UpdatePosition();
    void OnFrame() override { UpdatePosition(); }

    Vector3 pivot;    // from the bone, along its own axes
    Ref<SceneObject> follow;
    Vector3 eulerAngles;
};

// Holds a layer of the animator below it at a weight.
class DogLayerWeightOverride : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

    std::string layerName;
    float weight = 0;

private:
    Ref<Animator> animator;
    int layerIndex = -1;
};

// Marks the object that draws a dog.
class DogRenderer : public Component {};

}    // namespace game
