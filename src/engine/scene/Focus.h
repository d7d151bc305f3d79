#pragma once

#include "engine/base/Event.h"

namespace engine {

// Whether the game is in front of the player, for those who are no components: The<Focus>(). Frames go on without it.
class Focus {
public:
    bool IsHeld() const { return held; }

    Event<bool> OnChanged;    // whether it was gained; before any component is told

private:
    friend class Steps;
    bool held = true;
};

}    // namespace engine
