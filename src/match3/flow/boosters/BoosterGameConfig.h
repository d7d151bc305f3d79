#pragma once

#include "app/services/Singleton.h"

namespace game {

// What the boosters that the player has chosen change for the whole level.
class BoosterGameConfig : public Singleton<BoosterGameConfig> {
public:
    static int AirplaneMultiplier() { return IsInstanceValid() ? Instance()->airplaneMultiplier : 1; }

    int airplaneMultiplier = 1;
};

}    // namespace game
