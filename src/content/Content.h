#pragma once

#include "data/Engine.h"

namespace game {

// Registers all scenes and templates of the game, and loads the first scene.
void PrepareContent();

}    // namespace game
