#pragma once

#include "data/Engine.h"
#include "engine/scene/Routine.h"

#include <functional>

namespace game {

// Nothing moves, flies, waits or is held on the board, and it isn't being reshuffled.
bool IsBoardSettled();

// Waits until the board has been settled for that time without a break; with 0, a settled board ends it at once. After
// a timeout above 0 it gives up, and calls onTimeout.
Routine WaitSettled(float stableSeconds, float timeout = 0, std::function<void()> onTimeout = {});

}    // namespace game
