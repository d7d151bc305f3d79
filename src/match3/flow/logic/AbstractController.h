#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// A service that acts on the whole board of a level. The ControllerManager initialises it.
class AbstractController : public Component {
public:
    virtual void InitializeController() {}
    virtual void Clean() {}
    void OnDestroy() override { Clean(); }

    bool initialized = false;
};

}    // namespace game
