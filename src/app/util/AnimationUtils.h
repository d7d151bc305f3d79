#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

#include <span>

namespace game::AnimationUtils {

// Raised by those behaviours of animators that others wait for, when their state is entered.
inline Event<StateBehaviour&, Animator&> StateMachineBehaviourEntered;

inline void CleanTween(Tween& tween, bool completeOnKill) {
    if (completeOnKill) tween.Complete();
    tween.Kill();
}
inline void CleanTweens(std::span<Tween> tweens) {
    for (auto& tween : tweens) CleanTween(tween, false);
}

}    // namespace game::AnimationUtils
