#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Ends its object after a time.
class AutoDestroy : public Component {
public:
    explicit AutoDestroy(float timeToDestroy = 0) : timeToDestroy(timeToDestroy) {}

    float timeToDestroy;    // in seconds; 0: never

    void OnStart() override {
        if (timeToDestroy > 0) Host().Destroy(timeToDestroy);
    }
};

}    // namespace game
