#pragma once

#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

class Match3BoardPiece;

// Flies from a special to a target that serves the goals of the level, and destroys it.
class TargetTravellerElementEffect : public Component {
public:
    virtual void Init(bool destroyTarget, AbstractDestroyElementEffect* dropEffect) = 0;
    virtual void SearchAndTravelToTarget(Match3BoardPiece* fixedTarget) = 0;    // null: it looks for one
};

}    // namespace game
