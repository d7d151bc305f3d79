#pragma once

#include "data/Engine.h"
#include "engine/ui/Area.h"

namespace engine {
class Layout;
}

namespace game {

class WinConditionController;

// The templates of the items, which the catalogue of goals names.
void RegisterGoalItems();

// Adds to the object a controller that shows the level's goals, each as an item in the grid.
WinConditionController& AddGoalController(SceneObject& object, Layout& grid);

// A row for the items of a goal, which fills its parent. They have this size, or a smaller one if they wouldn't fit.
WinConditionController& AddGoalRow(Under parent, float itemSize);

}    // namespace game
