#pragma once

#include "data/Engine.h"
#include "engine/scene/Routine.h"

#include <functional>

namespace game {

// Nothing moves, flies, waits or is held on the board, and it isn't being reshuffled.
bool IsBoardSettled();

// Until the board has been settled for so long without a break; at once with 0 on a settled board. Whoever names a time
// to give up after is told when that was what ended the wait.
Routine WaitSettled(float stableSeconds, float timeout = 0, std::function<void()> onTimeout = {});

}    // namespace game
