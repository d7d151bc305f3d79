#pragma once

#include "data/Engine.h"
#include "engine/drawing/Particles.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Lets particles outlive the object they come from. They take themselves away.
class BH_DestroyParticle : public Component {
public:
    void OnStart() override {
        particles = Host().Find<Particles>();
        if (!particles) return;
        Host().Parent(nullptr);
        particles->destroysWhenEnded = true;
    }

    Ref<Particles> particles;
};

}    // namespace game
