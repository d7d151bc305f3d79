#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Something of a zone that comes and goes, by an animator with the bools "animated" and "visible" if it has one.
class YardExpansionElement : public Component {
public:
    virtual void Show(bool animated) {
        Host().Active(true);
        if (animator) Animate(animated, true);
    }
    virtual void Hide(bool animated) {
        if (animated && animator) Animate(true, false);
        else Host().Active(false);
    }

    void OnCreate() override { animator = Host().FindBelow<Animator>(); }

private:
    void Animate(bool animated, bool visible) {
        animator->SetBool("animated", animated);
        animator->SetBool("visible", visible);
    }

    Ref<Animator> animator;
};

}    // namespace game
