#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

// What rewards fly to.
class ITrailReceiver {
public:
    virtual ~ITrailReceiver() = default;

    virtual SceneObject* GetTrailReceiver() const = 0;      // where the rewards end
    virtual SceneObject* GePunchableElement() const = 0;    // what jumps when a reward arrives
};

}    // namespace game
