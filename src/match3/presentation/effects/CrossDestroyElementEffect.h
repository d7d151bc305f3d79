#pragma once

#include "match3/presentation/effects/WaveDestroyElementEffect.h"

namespace game {

// Clears the rows and columns through its origin: one of each, and with every further affectedRatio two more.
class CrossDestroyElementEffect : public WaveDestroyElementEffect {
protected:
    void CalculateAffectedElements() override;
};

}    // namespace game
