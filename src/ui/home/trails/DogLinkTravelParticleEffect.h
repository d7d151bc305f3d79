#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Ease.h"

namespace game {

// A sparkle that travels from one object to another, and ends there.
class DogLinkTravelParticleEffect : public Component {
public:
    void Travel(const SceneObject& source, SceneObject& target);

    std::function<void()> OnComplete;    // not called if it is destroyed on the way
    float delayTimeTravel = 0, timeTravel = 0.5f, destroyDelayTravel = 0.5f;    // in seconds
    Ease easeType = Ease::Linear;

private:
    Routine TravelTo(Ref<SceneObject> target);
};

// Belongs to a state of a reward's animation, and tells when that state begins.
class DogLinkRewardStartMachineState : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override {
        if (OnStart) OnStart();
    }

    std::function<void()> OnStart;
};

}    // namespace game
