#pragma once

#include "engine/input/Touches.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {

// Finds the object under a finger. What lies on an ignored layer lets the finger through.
class ScreenRaycaster : public Component {
public:
    std::uint32_t ignoreMask = 0;

    SceneObject* ObjectAt(Vector2 screen) const;
};

// What all recognisers share: each finger is followed by itself, with the object that lay under it when it was put
// down. The raycaster on the recogniser's own object finds that. Touches that begin on the interface are left out.
class TouchRecognizer : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

protected:
    // A step of one finger. It starts to travel when it goes further than a tap may.
    virtual void OnTouch(const Touch& touch, SceneObject* startSelection, bool startsToTravel) = 0;

private:
    struct Finger {
        int id;
        Ref<SceneObject> startSelection;
        bool travels = false;
    };
    void TakeFrame();

    std::vector<Finger> fingers;
    Connection touches;
};

enum class DragPhase { Started, Updated, Ended };

struct DragGesture {
    DragPhase phase;
    SceneObject* startSelection;    // none when there was nothing, or when it has gone since
    Vector2 totalMovement;          // in pixels, y growing upwards
};

class DragRecognizer : public TouchRecognizer {
public:
    Event<const DragGesture&> OnGesture;

protected:
    void OnTouch(const Touch& touch, SceneObject* startSelection, bool startsToTravel) override;
};

struct TapGesture {
    SceneObject* selection;
    Vector2 position;
};

class TapRecognizer : public TouchRecognizer {
public:
    Event<const TapGesture&> OnGesture;

protected:
    void OnTouch(const Touch& touch, SceneObject* startSelection, bool startsToTravel) override;
};

}    // namespace engine
