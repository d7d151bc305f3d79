#pragma once

#include "engine/base/Event.h"
#include "engine/input/Touches.h"

#include <cstdint>
#include <optional>
#include <vector>

union SDL_Event;

namespace engine {

// Feeds the touches with what a window's events say: fingers, the left mouse button, wheel, keys and typed text.
class WindowInput {
public:
    WindowInput();

    void Feed(const SDL_Event& event);

private:
    int TouchOf(std::int64_t finger);

    // The device may count its fingers up without end; a touch gets the lowest number that is free.
    std::vector<std::optional<std::int64_t>> fingers;
    Connections connections;
};

}    // namespace engine
