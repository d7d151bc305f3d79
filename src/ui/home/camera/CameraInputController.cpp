#include "CameraInputController.h"

#include "engine/input/Gestures.h"
#include "engine/scene/Camera.h"
#include "ui/home/camera/CameraMoves.h"

namespace game {

void CameraInputController::OnCreate() { startHeight = Host().LocalPosition().y; }

void CameraInputController::OnEnable() {
    auto& input = The<Gestures>();
    gestures += input.OnDragStart.Subscribe(this, &CameraInputController::StartDrag);
    gestures += input.OnDrag.Subscribe(this, &CameraInputController::Drag);
    gestures += input.OnRelease.Subscribe([this](const Gesture&) { inMovement = false; });
    gestures += input.OnPinch.Subscribe(this, &CameraInputController::Zoom);
}

void CameraInputController::StartDrag(const Gesture& drag) {
    if (drag.overInterface || drag.fingers > 1) return;
    inMovement = WhatIsUnder(Host().Need<Camera>(), drag, cameraLayerMask) != UnderFinger::BuilderElement;
}

void CameraInputController::Drag(const Gesture& drag) {
    if (!inMovement) return;
    Vector2 screen = Host().Need<Camera>().PixelSize();
    Vector2 delta = Vector2{drag.movement.x / screen.x, drag.movement.y / screen.y} * speed;
    Vector3 place = Host().LocalPosition() - Host().LocalRotation() * delta;
    Host().LocalPosition({std::clamp(place.x, cameraLimit.xMin, cameraLimit.xMax), startHeight,
                          std::clamp(place.z, cameraLimit.zMin, cameraLimit.zMax)});
}

void CameraInputController::Zoom(const Pinch& pinch) {
    if (!pinchEnabled) return;
    float& size = Host().Need<Camera>().size;
    size = std::clamp(size + PinchedBy(pinch) * orthographicSizeZoomSpeed, cameraLimit.ortographicMinSize,
                      cameraLimit.ortographicMaxSize);
}

}    // namespace game
