#pragma once

namespace game {

// The templates of goals and limits, named like their classes, as level files know them.
void RegisterGoalsAndLimits();

}    // namespace game
