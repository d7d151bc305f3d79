#pragma once

#include "match3/presentation/effects/AbstractEffect.h"

namespace game {

// An effect that moves tiles instead of destroying them.
class AbstractMovementEffect : public AbstractEffect {
protected:
    void RaiseOnEffectEnd() override {
        AffectedElements.clear();
        AbstractEffect::RaiseOnEffectEnd();
    }
};

}    // namespace game
