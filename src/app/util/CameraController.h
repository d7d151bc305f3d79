#pragma once

#include "data/Engine.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Camera.h"

namespace game {

// Lets a finger push the camera on its object to the left and right. It glides on for a moment.
class CameraController : public Component {
public:
    float speed = 1;    // negative, the world follows the finger
    float xMinLimit = 0, xMaxtLimit = 0;
    bool limitMovement = false;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void StartDrag(const Gesture& gesture);
    void Drag(const Gesture& gesture);
    void Release(const Gesture& gesture);

    Ref<Camera> camera;
    Vector3 cameraPosition, initCameraPosition;
    Vector2 deltaMoveViewport;    // in each frame
    bool inMovement = false;
    Tween tween;
    Connections gestures;
};

}    // namespace game
