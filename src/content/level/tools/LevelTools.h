#pragma once

#include "data/Engine.h"

#include <vector>

namespace engine {
class Area;
class SceneObject;
}    // namespace engine

namespace game {

class BH_FinalPartyController;
class BH_PowerUpsViewController;
class BoosterController;
class StreakPrizesInstantiationController;
struct GenericBoosterEffect;

struct LevelTools {
    BoosterController& boosters;
    std::vector<GenericBoosterEffect*> boosterEffects;    // one for each kind
    StreakPrizesInstantiationController& streakPrizes;
    BH_PowerUpsViewController& powerUps;
    BH_FinalPartyController& party;
};

// What helps the player in a level and celebrates the win, below the given object. The bar goes into its place on the
// level's interface, which the scene has already, as it has its logic and its backgrounds.
LevelTools AddLevelTools(SceneObject& root, Area& powerUpBar);

// The templates "tools/…", and the popup of the power-ups' shop.
void RegisterLevelTools();

}    // namespace game
