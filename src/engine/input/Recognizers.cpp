#include "Recognizers.h"

#include "engine/base/Process.h"
#include "engine/input/Collider.h"

namespace engine {

SceneObject* ScreenRaycaster::ObjectAt(Vector2 screen) const {
    auto* collider = The<Colliders>().Pick(screen, ~ignoreMask);
    return collider ? &collider->Host() : nullptr;
}

void TouchRecognizer::OnEnable() { touches = The<Touches>().OnGestures.Subscribe(this, &TouchRecognizer::TakeFrame); }

void TouchRecognizer::OnDisable() {
    touches = {};
    fingers.clear();
}

void TouchRecognizer::TakeFrame() {
    for (auto& touch : The<Touches>().All()) {
        if (!IsWorking()) return;    // a handler that was called for another finger has switched this off
        if (touch.phase == TouchPhase::Began && !touch.overInterface)
            fingers.push_back({touch.id, Host().Need<ScreenRaycaster>().ObjectAt(touch.position)});
        auto finger = std::ranges::find(fingers, touch.id, &Finger::id);
        if (finger == fingers.end()) continue;
        auto selection = finger->startSelection;
        bool startsToTravel = touch.hasTravelled && !std::exchange(finger->travels, touch.hasTravelled);
        if (touch.IsOver()) fingers.erase(finger);
        OnTouch(touch, selection.Get(), startsToTravel);
    }
}

void DragRecognizer::OnTouch(const Touch& touch, SceneObject* startSelection, bool startsToTravel) {
    if (!touch.hasTravelled) return;
    auto tell = [&](DragPhase phase) { OnGesture.Raise({phase, startSelection, touch.position - touch.begunAt}); };
    if (startsToTravel) tell(DragPhase::Started);
    if (touch.IsOver()) tell(DragPhase::Ended);
    else if (!startsToTravel) tell(DragPhase::Updated);
}

void TapRecognizer::OnTouch(const Touch& touch, SceneObject* startSelection, bool) {
    if (touch.IsTap()) OnGesture.Raise({startSelection, touch.position});
}

}    // namespace engine
