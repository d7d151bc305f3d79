#pragma once

#include "data/Engine.h"
#include "engine/scene/Camera.h"

namespace game {

// Pushes the active virtual camera while an object, such as one that is dragged, is near an edge of the screen.
class VirtualCameraFramingController : public Component {
public:
    Ref<Camera> cam;    // the real camera, which a CameraBrain moves
    Ref<SceneObject> followTarget;
    float limit = 0.25f;                   // the margin on each side, as a part of the screen
    float speed = 8;                       // units a second
    float offsetX = 0, offsetY = 0.25f;    // units a frame, on top of the speed

    void OnFrame() override;
};

}    // namespace game
