#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Layers.h"

namespace engine {
class VirtualCamera;
struct Gesture;
}    // namespace engine

namespace game {

// While it is enabled, the player pans the active virtual camera by dragging, and zooms by pinching or by the wheel.
class VirtualCameraInputController : public Component {
public:
    Ref<Camera> inputCamera;    // the real one, with its brain
    std::uint32_t cameraLayerMask = Layers::all;
    float speed = 10;                   // units for a drag across the screen ...
    float speedOrthographicSize = 5;    // ... at this size
    float zoomSpeed = 20;
    float tweenInertialTime = 0.5f;
    Ease tweenInertialEase = Ease::OutQuad;
    float fieldOfViewMin = 5, fieldOfViewMax = 20;    // the bounds of the camera's size

    bool zoomEnabled = true;
    bool isCameraMovable = false;

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    VirtualCamera* MovableCamera() const;
    void StartDrag(const Gesture& drag);
    void Drag(const Gesture& drag);
    void Release();
    void Rest();
    void Zoom(float amount);

    bool inMovement = false;
    Vector2 deltaMoveViewport, lastDeltaMoveViewport;    // in units
    double restedFor = 0;                                // since the last movement, in seconds
    Tween glide;
    Connections gestures;
};

}    // namespace game
