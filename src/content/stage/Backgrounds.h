#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class BH_BGsController;

// The place behind a level's board, with a camera of its own. It is empty until its controller is initialised.
BH_BGsController& AddBackgrounds(SceneObject& object);

}    // namespace game
