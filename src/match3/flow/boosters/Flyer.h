#pragma once

#include "data/Engine.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

namespace game {

// Something that flies across the level's screen, and turns or swings on its way as the animator below it says.
class Flyer : public Component {
public:
    std::vector<std::string> triggersArray;    // each flight sets one of them at random
    float timeTravel = 1;
    Ease easeType = Ease::Linear;

protected:
    void AnimateFlight();
    void Animate(std::string_view trigger);
};

}    // namespace game
