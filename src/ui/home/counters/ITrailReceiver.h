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

    virtual SceneObject* GetTrailReceiver() const = 0;      // where they end
    virtual SceneObject* GePunchableElement() const = 0;    // what jumps as each arrives
};

}    // namespace game
