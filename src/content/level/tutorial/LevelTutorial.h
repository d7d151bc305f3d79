#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class InGameTutorialController;

// What plays the tutorials of catalogue/tutorials in a level's scene, with the template of its overlay.
InGameTutorialController& AddTutorial(SceneObject& object);
void RegisterTutorialOverlay();

}    // namespace game
