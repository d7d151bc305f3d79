#pragma once

#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears a square around its origin; affectedRatio is its radius.
class SquareDestroyElementEffect : public AbstractDestroyElementEffect {};

}    // namespace game
