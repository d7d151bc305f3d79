#include "DogInputController.h"

#include "engine/base/Process.h"
#include "engine/input/Collider.h"
#include "engine/scene/SceneObject.h"

namespace game {

// A circle goes most of the way round its middle, and keeps away from it.
static bool IsCircle(const std::vector<Vector2>& stroke) {
    Vector2 middle;
    for (Vector2 point : stroke) middle += point / static_cast<float>(stroke.size());
    auto radiusOf = [&](Vector2 point) { return (point - middle).Length(); };
    auto [nearest, farthest] = std::ranges::minmax(stroke, {}, radiusOf);
    auto angleOf = [&](Vector2 point) { return Degrees(std::atan2(point.y - middle.y, point.x - middle.x)); };
    float turned = 0;
    for (std::size_t i = 1; i < stroke.size(); ++i)
        turned += std::remainder(angleOf(stroke[i]) - angleOf(stroke[i - 1]), 360.0f);
    return std::abs(turned) >= 300 && radiusOf(nearest) > radiusOf(farthest) / 3;
}

void DogInputController::OnFrame() {
    if (!tapCamera) tapCamera = Camera::Main();
    auto touches = The<Touches>().All();
    if (touches.size() != 1) return;
    auto& touch = touches.front();
    if (touch.phase == TouchPhase::Began) {
        startOverUI = touch.overInterface;
        stroke.clear();
        StartGesture();
    }
    if (touch.phase != TouchPhase::Resting) stroke.push_back(touch.position);
    if (touch.phase == TouchPhase::Moved) MoveTrail(touch.position);
    if (touch.phase == TouchPhase::Ended && !startOverUI) Read(touch);
    if (touch.phase == TouchPhase::Cancelled || (touch.IsOver() && touch.id == Touches::mouse)) EndGesture();
}

void DogInputController::MoveTrail(Vector2 screen) {
    if (!trail && trailPrefab) trail = &Copy(*trailPrefab);
    if (!trail || !tapCamera) return;
    Vector3 point = tapCamera->WorldPoint(screen);
    trail->Position({point.x, point.y, trail->Position().z});
}

void DogInputController::Read(const Touch& ended) {
    float rise = ended.position.y - ended.begunAt.y;
    if (!ended.hasTravelled) {
        if (!tapGestureEnabled) return;
        auto* touched = The<Colliders>().Pick(ended.begunAt);
        if (touched && touched->Host().tag == "DogFoot") Recognize(OnFootTap);
        else OnTap.Raise();
    } else if (IsCircle(stroke)) {
        if (pointCloudGestureEnabled) Recognize(OnCircle);
    } else if (rise > 0 && swipeUpGestureEnabled) {
        Recognize(OnSwipeUp);
    } else if (rise < 0 && swipeDownGestureEnabled) {
        Recognize(OnSwipeDown);
    }
}

void DogInputController::Recognize(const Event<>& sign) {
    gestureRecognized = true;
    sign.Raise();
}

void DogInputController::StartGesture() {
    gestureRecognized = false;
    ending.Stop();
}

void DogInputController::EndGesture() {
    ending.Stop();
    ending = CallLater(0.5, [this] {
        if (!gestureRecognized && !startOverUI) OnGestureNotRecognized.Raise();
    });
}

}    // namespace game
