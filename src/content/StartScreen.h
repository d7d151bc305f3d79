#pragma once

#include "app/Engine.h"

namespace engine {
class Scene;
}

namespace game {

// The screen that stands while the game starts: logo, background and progress bar.
void BuildInitScene(Scene& scene);

}    // namespace game
