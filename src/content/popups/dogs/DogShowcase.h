#pragma once

#include "data/Engine.h"
#include "engine/scene/Scenes.h"

namespace game {

// The scene in which all breeds stand side by side. Nothing in the game leads there.
void BuildDogShowcase(Scene& scene);

}    // namespace game
