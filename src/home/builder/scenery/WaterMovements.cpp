#include "WaterMovements.h"

#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Each round of rocking has new random turns, which a tween that loops wouldn't have.
static Routine Rock(Ref<SceneObject> object, float degrees, float seconds, Shaking shaking) {
    while (object) {
        Tween round = ShakeRotation(*object, {degrees, degrees, degrees}, seconds, shaking);
        do co_await NextFrame{};
        while (round.IsRunning());
    }
}

static Routine Sway(Ref<SceneObject> object, Axis axis, float centre, float reach, float seconds) {
    for (; object; reach = -reach) {
        Tween leg = Move(*object, axis, centre + reach, seconds);
        do co_await NextFrame{};
        while (leg.IsRunning());
    }
}

void CanoeMovement::OnStart() {
    StartRoutine(Rock(canoeObject, strength, duration, {vibrationForce, randomness, false}));
}

void SmallLanternWaterMovement::OnStart() {
    Vector3 centre = Host().Position();
    StartRoutine(Sway(lantern, Axis::Z, centre.z, movementValueZAxis, durationZMove));
    StartRoutine(Sway(lantern, Axis::Y, centre.y, movementValueYAxis, durationYMove));
    StartRoutine(
        Rock(lantern, rotationStrength, rotationDuration, {rotationVibrationForce, rotationRandomness, false}));
}

}    // namespace game
