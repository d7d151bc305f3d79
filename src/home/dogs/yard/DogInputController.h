#pragma once

#include "data/Engine.h"
#include "engine/input/Touches.h"
#include "engine/scene/Camera.h"

namespace game {

// Reads the signs that one finger makes at a dog, and draws a trail behind it.
class DogInputController : public Component {
public:
    void StartGesture();
    void EndGesture();    // half a second later it tells if nothing was recognised

    void OnFrame() override;

    Event<> OnSwipeUp, OnSwipeDown, OnTap, OnFootTap, OnCircle, OnGestureNotRecognized;

    Ref<SceneObject> trailPrefab;
    Ref<Camera> tapCamera;                   // the main one unless it is given
    bool pointCloudGestureEnabled = true;    // circles
    bool swipeUpGestureEnabled = true, swipeDownGestureEnabled = true, tapGestureEnabled = true;

private:
    void MoveTrail(Vector2 screen);
    void Read(const Touch& ended);
    void Recognize(const Event<>& sign);

    std::vector<Vector2> stroke;
    Ref<SceneObject> trail;
    RoutineHandle ending;
    bool gestureRecognized = false, startOverUI = false;
};

}    // namespace game
