#include "PanPace.h"

#include "engine/input/Gestures.h"

namespace game {

void PanPace::OnEnable() {
    dragging = The<Gestures>().OnDrag.Subscribe([this](const Gesture& drag) { Pace(drag.movement); });
}

void PanPace::Pace(Vector2 movement) {
    if (movement == Vector2{}) return;
    auto& camera = *input->inputCamera;
    Vector2 screen = camera.PixelSize();
    // The tilt counts twice: it shortens the camera's way along the ground, and then the picture of that way.
    float tilt = (camera.Host().WorldRotation() * Vector3{0, 0, 1}).y;
    Vector2 followed{movement.x * screen.y / screen.x, movement.y * tilt * tilt};
    float heightInView = 2 * input->speedOrthographicSize;
    input->speed = heightInView * Dot(movement, movement) / Dot(followed, movement);
}

}    // namespace game
