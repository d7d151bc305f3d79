#pragma once

#include "engine/scene/Component.h"
#include "match3/engine/spawn/AdaptiveDifficultyParams.h"
#include "match3/engine/spawn/TileSpawnRule.h"

#include <optional>

namespace game {

class AdaptiveDifficultyBoardData;

// Refills its cell when that has been emptied. The cell disables it while it is locked.
class TileSpawnerBehaviour : public Component {
public:
    virtual void InitComponent(AdaptiveDifficultyBoardData* /*boardStatistics*/) { initialized = true; }

    TileSpawnRules tileSpawnRules;
    bool AdaptiveDifficultyEnabled = false;
    game::AdaptiveDifficultyParams AdaptiveDifficultyParams;
    std::optional<std::vector<TileColorType>> AllowedColors;    // nothing: those of the level
    std::vector<TileType> possibleSpecialTilesTypes;
    bool checkBoardProbability = true;
    bool scaleMask = false;
    bool initialized = false;
};

}    // namespace game
