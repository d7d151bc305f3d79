#include "VirtualCameraInputController.h"

#include "engine/base/Clock.h"
#include "engine/input/Gestures.h"
#include "engine/rig/VirtualCamera.h"
#include "ui/home/camera/CameraMoves.h"

namespace game {

static constexpr float zoomOfWheelStep = -3;    // away from the player is nearer to the yard
static constexpr double secondsToRest = 0.1;    // a finger that has stopped for so long throws nothing

void VirtualCameraInputController::OnEnable() {
    auto& input = The<Gestures>();
    gestures += input.OnDragStart.Subscribe(this, &VirtualCameraInputController::StartDrag);
    gestures += input.OnDrag.Subscribe(this, &VirtualCameraInputController::Drag);
    gestures += input.OnTap.Subscribe([this](const Gesture&) { Rest(); });
    gestures += input.OnRelease.Subscribe([this](const Gesture&) { Release(); });
    gestures += input.OnPinch.Subscribe([this](const Pinch& pinch) { Zoom(PinchedBy(pinch)); });
    gestures += input.OnWheel.Subscribe([this](const WheelTurn& turn) {
        if (!turn.overInterface) Zoom(turn.steps * zoomOfWheelStep * The<Clock>().Delta());
    });
}

// It won't hear of the release, so nothing of a drag may be left for the next time.
void VirtualCameraInputController::OnDisable() {
    gestures = {};
    inMovement = false;
    Rest();
}

void VirtualCameraInputController::Rest() {
    glide.Kill();
    deltaMoveViewport = lastDeltaMoveViewport = {};
}

VirtualCamera* VirtualCameraInputController::MovableCamera() const {
    return isCameraMovable ? inputCamera->Host().Need<CameraBrain>().ActiveVirtualCamera() : nullptr;
}

void VirtualCameraInputController::StartDrag(const Gesture& drag) {
    if (drag.overInterface || !isCameraMovable) return;
    auto under = WhatIsUnder(*inputCamera, drag, cameraLayerMask);
    inMovement = under != UnderFinger::BuilderElement;
    if (under == UnderFinger::Ground) glide.Kill();
}

void VirtualCameraInputController::Drag(const Gesture& drag) {
    auto* camera = MovableCamera();
    if (!inMovement || !camera) return;
    Vector2 screen = inputCamera->PixelSize();
    deltaMoveViewport = Vector2{drag.movement.x / screen.x, drag.movement.y / screen.y} *
                        (speed * camera->size / speedOrthographicSize);
}

void VirtualCameraInputController::OnLateFrame() {
    auto* camera = MovableCamera();
    if (!camera) return;
    Vector3 move = camera->Host().WorldRotation() * deltaMoveViewport;
    MoveWithinConfines(*camera, {-move.x, 0, -move.z}, *inputCamera);
    if (deltaMoveViewport != Vector2{}) {
        lastDeltaMoveViewport = deltaMoveViewport;
        restedFor = 0;
    } else if ((restedFor += The<Clock>().Delta()) > secondsToRest) lastDeltaMoveViewport = {};
    if (inMovement) deltaMoveViewport = {};
}

void VirtualCameraInputController::Release() {
    if (!std::exchange(inMovement, false)) return;
    glide.Kill();
    glide = Change(lastDeltaMoveViewport, {}, tweenInertialTime, [this](Vector2 delta) { deltaMoveViewport = delta; })
                .Ease(tweenInertialEase)
                .Target(*this)
                .OnComplete([this] { lastDeltaMoveViewport = {}; });
}

void VirtualCameraInputController::Zoom(float amount) {
    auto* camera = MovableCamera();
    if (!zoomEnabled || !camera || amount == 0) return;
    camera->size = std::clamp(inputCamera->size + amount * zoomSpeed, fieldOfViewMin, fieldOfViewMax);
}

}    // namespace game
