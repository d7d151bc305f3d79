#include "CameraController.h"

#include "engine/base/Process.h"
#include "engine/scene/SceneObject.h"

namespace game {

static constexpr double glideTime = 0.5;

void CameraController::OnCreate() {
    camera = &Host().Need<Camera>();
    initCameraPosition = cameraPosition = Host().LocalPosition();
}

void CameraController::OnEnable() {
    auto& finger = The<Gestures>();
    gestures += finger.OnDragStart.Subscribe(this, &CameraController::StartDrag);
    gestures += finger.OnDrag.Subscribe(this, &CameraController::Drag);
    gestures += finger.OnRelease.Subscribe(this, &CameraController::Release);
}

void CameraController::OnDisable() {
    gestures.Disconnect();
    tween.Kill();
    inMovement = false;
    cameraPosition = initCameraPosition;
    Host().LocalPosition(initCameraPosition);
    deltaMoveViewport = {};
}

void CameraController::StartDrag(const Gesture& gesture) {
    if (gesture.fingers > 1) return;
    inMovement = true;
    tween.Kill();
}

void CameraController::Drag(const Gesture& gesture) {
    auto screen = camera->PixelSize();
    if (inMovement) deltaMoveViewport = Vector2(gesture.movement.x / screen.x, gesture.movement.y / screen.y) * speed;
}

void CameraController::Release(const Gesture&) {
    tween = Change(deltaMoveViewport.x, 0, glideTime, [this](float x) { deltaMoveViewport.x = x; }).Target(*this);
    inMovement = false;
}

void CameraController::OnFrame() {
    cameraPosition.x += deltaMoveViewport.x;
    if (limitMovement) cameraPosition.x = std::clamp(cameraPosition.x, xMinLimit, xMaxtLimit);
    Host().LocalPosition(cameraPosition);
}

}    // namespace game
