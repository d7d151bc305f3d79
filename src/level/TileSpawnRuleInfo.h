#pragma once

#include "level/BoardElementSO.h"
#include "match3/engine/spawn/AdaptiveDifficultyParams.h"
#include "match3/engine/spawn/TileSpawnRule.h"

#include <optional>

namespace game {

class BoardData;
class TileSpawnerBehaviour;

struct PropertyDataSO {
    std::string name;
    PropertyContext context{};
    RulePropertyType rulePropertyType{};
    UnlessEmpty<std::string> serializedValue;
    UnlessEmpty<std::string> enumTypeName;
    static Members Fields(auto list) {
        using P = PropertyDataSO;
        return list(Field("n", &P::name), Field("c", &P::context), Field("t", &P::rulePropertyType),
                    Field("v", &P::serializedValue), Field("et", &P::enumTypeName));
    }
};

struct PropertiesDataSO {
    std::vector<PropertyDataSO> properties;
    static Members Fields(auto list) { return list(Field("p", &PropertiesDataSO::properties)); }
};

// A tile that a spawn rule may make.
struct RuleEntryInfo {
    TileType spawnType{};
    TileColorType spawnColor{};
    bool randomType = true;
    bool randomColor = true;
    int health = -1;
    float minDelayForceSpawnRules = 0;
    int initialGroup = -1;
    UnlessEmpty<std::vector<int>> excluyentGroups;
    UnlessEmpty<std::string> winCondition;    // the name of its object
    std::unique_ptr<DefaultTileSO> tile;      // the tile in the editor that became this entry; nobody reads it
    std::optional<PropertiesDataSO> propertiesData;
    static Members Fields(auto list) {
        using R = RuleEntryInfo;
        return list(Field("t", &R::spawnType), Field("c", &R::spawnColor), Field("rt", &R::randomType),
                    Field("rc", &R::randomColor), Field("h", &R::health), Field("mdfsr", &R::minDelayForceSpawnRules),
                    Field("g", &R::initialGroup), Field("exg", &R::excluyentGroups), Field("wc", &R::winCondition),
                    Field("tl", &R::tile), Field("pr", &R::propertiesData));
    }
};

struct TileSpawnRuleInfo {
    bool isTileIgnoredByAntiMatchSystems = false;
    bool spawnSameTypeAsPrevious = false;
    int numberOfExecutions = -1;
    bool continueWithNextSpawnRule = true;
    UnlessEmpty<std::vector<RuleEntryInfo>> ruleEntries;
    static Members Fields(auto list) {
        using R = TileSpawnRuleInfo;
        return list(Field("iams", &R::isTileIgnoredByAntiMatchSystems), Field("ssap", &R::spawnSameTypeAsPrevious),
                    Field("noe", &R::numberOfExecutions), Field("cnsr", &R::continueWithNextSpawnRule),
                    Field("re", &R::ruleEntries));
    }
};

// The settings by which a spawner cell makes tiles.
struct TileSpawnerInfo {
    bool canSpawnRescueTiles = false;    // stands in files, but has no effect
    bool checkBoardProbability = false;
    bool scaleMask = false;
    UnlessEmpty<std::vector<TileSpawnRuleInfo>> tileSpawnRules;
    std::optional<std::vector<TileType>> possibleSpecialTilesTypes;    // absent: those of the template
    bool useAdaptiveSystem = false;
    AdaptiveDifficultyParams adaptiveDifficultyParams;
    std::optional<std::vector<TileColorType>> allowedColors;
    static Members Fields(auto list) {
        using S = TileSpawnerInfo;
        return list(Field("rt", &S::canSpawnRescueTiles), Field("cp", &S::checkBoardProbability),
                    Field("sm", &S::scaleMask), Field("sr", &S::tileSpawnRules),
                    Field("pstt", &S::possibleSpecialTilesTypes), Field("adDiff", &S::useAdaptiveSystem),
                    Field("adDiffParams", &S::adaptiveDifficultyParams), Field("colors", &S::allowedColors));
    }
};

TileSpawnRuleInfo SerializeTileSpawnRule(const TileSpawnRule& rule);
TileSpawnerInfo SerializeTileSpawner(const TileSpawnerBehaviour& spawner);

// Entries find the goals that they serve on the board, if there is one.
TileSpawnRule DeserializeTileSpawnRule(const TileSpawnRuleInfo& record, const BoardData* board);
void DeserializeTileSpawner(const TileSpawnerInfo& record, const BoardData* board, TileSpawnerBehaviour& spawner);

}    // namespace game
