#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"

namespace game {

// The states in which an animator takes a layer away: one while the player watches, and one at once.
struct LayerClips {
    std::string animationSlow, animationFast;

    // If one of the two names is empty, the animator plays its first state.
    void Play(Animator* animator, bool withAnimation) const {
        if (!animator) return;
        if (animationSlow.empty() || animationFast.empty()) animator->Rebind();
        else animator->Play(withAnimation ? animationSlow : animationFast);
    }
};

}    // namespace game
