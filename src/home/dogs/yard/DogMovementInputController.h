#pragma once

#include "data/Engine.h"
#include "engine/input/Gestures.h"
#include "engine/scene/Camera.h"

namespace game {

class DogController;

// Tells of taps on a dog, and on ground that a dog can be sent to or that lies around the yard.
class DogMovementInputController : public Component {
public:
    void SetStatus(bool status) { isEnabled = status; }

    void OnEnable() override;
    void OnDisable() override { taps = {}; }

    Event<DogController&, bool> OnDogTapped;    // both also say whether it is the second of a double tap
    Event<Vector3, bool> OnTapPlacementGrid;

    Ref<Camera> inputCamera;
    std::uint32_t tappeableMask = 0;
    double doubleTapMaxTime = 0.3;
    float doubleMaxTapMargin = 0.5f;    // a squared distance in the world
    bool isEnabled = true;

private:
    void OnTap(const Gesture& tap);

    Connection taps;
    Vector3 previousPosition;
    double previousTime = -1;
};

}    // namespace game
