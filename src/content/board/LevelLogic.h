#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class Match3BoardGameLogic;

// All that a level is played with, as the game has tuned it: logic, match rules, controllers and touch. It lacks a
// loader, and a screen to be seen on.
Match3BoardGameLogic& AddLevelLogic(SceneObject& object);

// The templates of all that can stand or happen on a board.
void RegisterLevelContent();

}    // namespace game
