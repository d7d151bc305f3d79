#pragma once

#include "data/Engine.h"
#include "engine/drawing/Particles.h"

namespace game {

// The mark of a portal's entrance or exit.
class BH_PortalBoard : public Component {
public:
    void LaunchParticlesFX() {
        if (particlesFX && !particlesFX->IsPlaying()) particlesFX->Play();
    }

    Ref<Particles> particlesFX;
};

}    // namespace game
