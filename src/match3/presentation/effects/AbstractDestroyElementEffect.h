#pragma once

#include "match3/presentation/effects/AbstractEffect.h"

namespace game {

// An effect that destroys the cells it has chosen.
class AbstractDestroyElementEffect : public AbstractEffect {
public:
    bool blockAffectedBoardPiecesUntilFinish = false;
    float delayBetweenDestroyAffectedElements = 0.3f;
    float delayBetweenShockwaveAffectedElements = 0.3f;
    float delayBetweenShockwaveAndDestroy = 0.1f;
    float timeToStartDestroyAffectedElements = 0.5f;
};

}    // namespace game
