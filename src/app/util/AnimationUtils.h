#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

#include <span>

namespace game::AnimationUtils {

// Raised when an animator enters a state that others wait for. The state's behaviour has to raise it.
inline Event<StateBehaviour&, Animator&> StateMachineBehaviourEntered;

inline void CleanTween(Tween& tween, bool completeOnKill) {
    if (completeOnKill) tween.Complete();
    tween.Kill();
}
inline void CleanTweens(std::span<Tween> tweens) {
    for (auto& tween : tweens) CleanTween(tween, false);
}

}    // namespace game::AnimationUtils
