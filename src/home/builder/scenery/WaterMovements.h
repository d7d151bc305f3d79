#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

// Keeps the canoe and the lantern moving on the yard's water.
namespace game {

class CanoeMovement : public Component {
public:
    Ref<SceneObject> canoeObject;
    float duration = 20;    // seconds of one round of rocking
    float strength = 1;     // degrees
    float randomness = 50;
    int vibrationForce = 1;

    void OnStart() override;
};

// The lantern drifts and bobs around the place of this component's object.
class SmallLanternWaterMovement : public Component {
public:
    Ref<SceneObject> lantern;
    float durationZMove = 10, movementValueZAxis = 1;    // seconds of each leg; units to each side
    float durationYMove = 10, movementValueYAxis = 1;
    float rotationDuration = 20, rotationStrength = 1, rotationRandomness = 50;
    int rotationVibrationForce = 1;

    void OnStart() override;
};

}    // namespace game
