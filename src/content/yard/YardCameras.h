#pragma once

#include "data/Engine.h"
#include "engine/scene/Scenes.h"

namespace engine {
class Camera;
}

namespace game {
class VirtualCameraInputController;
class VirtualCameraSelector;
}    // namespace game

namespace game::yard {

// The real camera, and a virtual one for each role. All look the same way and stay inside the yard's confines.
struct Cameras {
    Camera& real;
    VirtualCameraSelector& selector;
    VirtualCameraInputController& input;
    SceneObject& free;    // the virtual one that the player moves
};
Cameras AddCameras(Scene& scene);

Vector3 CameraPlaceFor(Vector2 ground);    // from where that place is in the middle of the view

}    // namespace game::yard
