#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

namespace game {

enum class DogWaterStatus { WaterIn, WaterOut };

// Passes on what happens in the animations of a dog, or of an object that it uses.
class AnimationEventsHandler : public Component {
public:
    void BindTo(Animator& animator);    // its clip events call the operations of their names

    void WeightTo0() { WeightShouldChange.Raise(0); }
    void WeightTo1() { WeightShouldChange.Raise(1); }
    void FirecampStart();    // every second call ends the fire
    void WaterIn() { ActivateThermalWatersParticles.Raise(DogWaterStatus::WaterIn); }
    void WaterOut() { ActivateThermalWatersParticles.Raise(DogWaterStatus::WaterOut); }

    Event<float> WeightShouldChange;    // 1 takes the toy up, 0 lets it go
    Event<bool> FirecampParticlesShouldChangeState;
    Event<DogWaterStatus> ActivateThermalWatersParticles;

    bool campfireParticlesActive = false;
};

}    // namespace game
