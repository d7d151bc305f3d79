#pragma once

#include "match3/presentation/effects/WaveDestroyElementEffect.h"

namespace game {

// Clears a square around its origin; affectedRatio is its radius.
class SquareDestroyElementEffect : public WaveDestroyElementEffect {
protected:
    void CalculateAffectedElements() override;
};

}    // namespace game
