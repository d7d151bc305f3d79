#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "engine/motion/Curve.h"

namespace game {

// How tiles fall and land. Lengths are in units of the board, where cells are about 1 apart, and times in seconds.
struct MoveDefinition : DataAsset {
    float maxVel = 13;
    float initialVel = 1;
    Curve fallCurve;    // from the first speed (0) to the highest (1), over this time:
    float accelerationFallTime = 0;

    bool bounce = false;    // when a tile lands, it hops this high for this long
    float fallBouncePower = 0.075f;
    float fallBounceStiffness = 0.2f;

    bool moveSideRequested = false;    // kept in files only

    static Members Fields(auto list) {
        return Named<&MoveDefinition::maxVel, &MoveDefinition::initialVel, &MoveDefinition::fallCurve,
                     &MoveDefinition::accelerationFallTime, &MoveDefinition::bounce, &MoveDefinition::fallBouncePower,
                     &MoveDefinition::fallBounceStiffness, &MoveDefinition::moveSideRequested>(list);
    }
};

}    // namespace game
