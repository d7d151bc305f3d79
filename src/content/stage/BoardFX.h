#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class BH_TileCollectorWinConditionFX;

// The templates "stage/…": lights, the debris of layers, joints, the flash and the flying goal tile.
void RegisterBoardFX();

// Adds taps and lights on cells, the flash of two specials, and the joints between cells of grass or ice. The object is
// that of the board's animations.
void AddBoardFX(SceneObject& object);

// Lets collected tiles fly to their goals. The object is that of the level's WinConditionController.
BH_TileCollectorWinConditionFX& AddGoalCollector(SceneObject& object);

}    // namespace game
