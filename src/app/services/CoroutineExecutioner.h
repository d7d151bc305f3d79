#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Services are assets, which can't run routines themselves: theirs run here, across all scenes.
class CoroutineExecutioner : public Component {
public:
    RoutineHandle StartChildCoroutine(Routine routine) { return StartRoutine(std::move(routine)); }
};

}    // namespace game
