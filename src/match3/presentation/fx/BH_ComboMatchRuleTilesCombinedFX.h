#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class DefaultTile;

// The flash when the player swaps two specials together. It is made on the left one of the pair, or turned upright on
// the lower one.
class BH_ComboMatchRuleTilesCombinedFX : public Component {
public:
    Template comboGenericFX;          // may be none
    float destroyAfterTime = 1.5f;    // below 0 it stays

    void OnCreate() override;

private:
    void HandleOnSwitchAnimationStarted(DefaultTile* origin, DefaultTile* target, bool isUserFired);

    Connection switches;
};

}    // namespace game
