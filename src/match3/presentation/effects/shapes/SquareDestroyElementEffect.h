#pragma once

#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears a square around its origin, column by column; affectedRatio is its radius.
class SquareDestroyElementEffect : public AbstractDestroyElementEffect {
protected:
    void CalculateAffectedElements() override;
};

}    // namespace game
