#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"

namespace game {

// Fades the group on the animator's object to this opacity while the animator's state plays.
class FadeTo : public StateBehaviour {
public:
    explicit FadeTo(float opacity) : to(opacity) {}

    void OnStateEnter(Animator& animator, const StateInfo&) override { from = animator.Host().Need<Group>().opacity; }
    void OnStateUpdate(Animator& animator, const StateInfo& state) override {
        animator.Host().Need<Group>().opacity = Mix(from, to, std::min(state.time, 1.0f));
    }

private:
    float from = 0, to;
};

}    // namespace game
