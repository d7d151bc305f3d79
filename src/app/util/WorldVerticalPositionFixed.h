#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Keeps its object at one height of the world, whatever its parent does.
class WorldVerticalPositionFixed : public Component {
public:
    float yPosition = 0;

    void OnFrame() override {
        auto position = Host().Position();
        Host().Position({position.x, yPosition, position.z});
    }
};

}    // namespace game
