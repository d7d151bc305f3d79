#pragma once

#include "data/BoardTypes.h"
#include "match3/board/TileColorType.h"
#include "match3/engine/spawn/PropertiesData.h"
#include "match3/flow/goals/AbstractWinCondition.h"

#include <memory>

namespace game {

class BoardData;
class DefaultTile;
class TileSpawnerBehaviour;

// Describes a tile that a spawn rule may make: its kind and colour, each fixed or drawn from the level's tile table.
struct RuleEntry {
    RuleEntry() = default;
    RuleEntry(TileType kind, TileColorType color)
        : spawnType(kind),
          spawnColor(color),
          randomType(false),
          randomColor(false) {}

    // A template of the table, or null when none fits now.
    DefaultTile* GetRandomTile(BoardData& board, bool checkBoardProbability) const;

    bool Equals(const RuleEntry& other) const;    // they may make the same tile

    TileType spawnType = TileType::NORMAL;
    TileColorType spawnColor = TileColorType::None;
    bool randomType = true;
    bool randomColor = true;
    int health = -1;          // below 0: the template's
    int initialGroup = -1;    // of colours; -1 for none
    std::vector<int> excluyentGroups;
    Ref<AbstractWinCondition> winCondition;
    float minDelayForceSpawnRules = 1;
    PropertiesData propertiesData;
};

// Makes tiles: those that a cell starts with, a spawner's refills, and the bonus at the end of a level.
class TileSpawnRule {
public:
    // Makes a tile from any entry that yields one now, or null. Without a spawner it is made for the board in play.
    DefaultTile* SpawnNewTile(bool isBoardSetup, const TileSpawnerBehaviour* spawner = nullptr) const;

    bool ShouldSpawnedTileIgnoreAntiMatchSystems() const {
        return ruleEntries.size() == 1 && !ruleEntries.front().randomColor;
    }
    // The entries that equal one of the others, once for each that they equal.
    std::vector<RuleEntry> CompareRuleEntries(const std::vector<RuleEntry>& others) const;

    std::vector<RuleEntry> ruleEntries{RuleEntry()};
    int numberOfExecutions = -1;    // 0 or less: without end
    bool continueWithNextSpawnRule = true;
    bool isTileIgnoredByAntiMatchSystems = false;
    bool spawnSameTypeAsPrevious = false;

    // The list that the rule leaves when it ends. Null stands for the list of the spawner that uses it. In a board's
    // initSpawnList a rule with an owner is used until it ends, any other once.
    std::vector<std::shared_ptr<TileSpawnRule>>* ownerList = nullptr;
};

// Several lists may hold the same rule.
using TileSpawnRules = std::vector<std::shared_ptr<TileSpawnRule>>;

}    // namespace game
