#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class BH_BoardCameraController;
class ControllerManager;

// The main camera of a level, below the given object, and its controller, which joins the manager's list. It shows the
// whole board on every screen. In units of ShorterSideScaler it leaves the interface 330 on the left and 170 on the
// right of a wide screen, and 340 at the top and 190 at the bottom of an upright one.
BH_BoardCameraController& AddLevelCamera(SceneObject& object, ControllerManager& controllers);

}    // namespace game
