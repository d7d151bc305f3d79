#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"

namespace game {

// Beside a locker's animator, which calls it when the locker has broken.
class LockerAnimatorListener : public Component {
public:
    void Unlocked() { OnUnlocked.Raise(); }

    Event<> OnUnlocked;
};

// On a state of a locker's animator: tells when the animator enters it.
class GridZoneLockerAnimatorBehaviour : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override { OnLockerOpenedAnimator.Raise(); }

    Event<> OnLockerOpenedAnimator;
};

}    // namespace game
