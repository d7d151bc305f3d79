#include "CameraInputController.h"

#include "engine/scene/Camera.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/building/YardPick.h"
#include "home/builder/elements/BuilderElement.h"
#include "ui/home/camera/PinchedBy.h"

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
    if (drag.fingers > 1) return;
    auto hit = PickInYard(Host().Need<Camera>(), drag.begunAt, cameraLayerMask);
    inMovement = !hit || !hit->collider->Host().Find<BuilderElement>();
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
