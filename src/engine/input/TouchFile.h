#pragma once

#include "engine/base/Event.h"
#include "engine/input/Touches.h"

#include <string_view>
#include <vector>

namespace engine {

// Plays touches from a text with one step a line: frame, x, y and phase, where the phase is "down", "move" or "up".
// Frames count from 1; x and y are pixels from the lower left corner. Empty lines and those beginning with # are
// passed over.
class TouchFile {
public:
    explicit TouchFile(std::string_view text);    // a line that can't be read is logged and left out

private:
    struct Step {
        std::uint64_t frame;
        TouchPhase phase;
        Vector2 position;
    };
    void Feed();

    std::vector<Step> steps;
    Connections connections;
};

}    // namespace engine
