#include "TileSpawnRuleInfo.h"

#include "engine/scene/SceneObject.h"
#include "match3/board/BoardData.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"

namespace game {

// ---- Typed values

static PropertyDataSO ConvertPropertyDataToPropertyDataSO(const PropertyData& property) {
    return {property.name, property.context, property.RulePropertyType(), property.serializedValue,
            property.EnumTypeName()};
}

static PropertyData ConvertPropertyDataSOToPropertyData(const PropertyDataSO& record) {
    PropertyData property;
    property.name = record.name;
    property.context = record.context;
    property.RulePropertyType(record.rulePropertyType);
    property.EnumTypeName(record.enumTypeName);
    property.serializedValue = record.serializedValue;    // last: a new type drops it
    return property;
}

static std::optional<PropertiesDataSO> ConvertPropertiesDataToPropertiesDataSO(const PropertiesData& data) {
    if (data.properties.empty()) return std::nullopt;
    PropertiesDataSO record;
    for (auto& property : data.properties) record.properties.push_back(ConvertPropertyDataToPropertyDataSO(property));
    return record;
}

static PropertiesData ConvertPropertiesDataSOToPropertiesData(const std::optional<PropertiesDataSO>& record) {
    PropertiesData data;
    if (record)
        for (auto& property : record->properties)
            data.properties.push_back(ConvertPropertyDataSOToPropertyData(property));
    return data;
}

// ---- Rules

TileSpawnRuleInfo SerializeTileSpawnRule(const TileSpawnRule& rule) {
    TileSpawnRuleInfo record{rule.isTileIgnoredByAntiMatchSystems, rule.spawnSameTypeAsPrevious,
                             rule.numberOfExecutions, rule.continueWithNextSpawnRule};
    for (auto& entry : rule.ruleEntries)
        record.ruleEntries.push_back({
            .spawnType = entry.spawnType,
            .spawnColor = entry.spawnColor,
            .randomType = entry.randomType,
            .randomColor = entry.randomColor,
            .health = entry.health,
            .minDelayForceSpawnRules = entry.minDelayForceSpawnRules,
            .initialGroup = entry.initialGroup,
            .excluyentGroups = entry.excluyentGroups,
            .winCondition = entry.winCondition ? entry.winCondition->Host().name : std::string(),
            .propertiesData = ConvertPropertiesDataToPropertiesDataSO(entry.propertiesData),
        });
    return record;
}

static AbstractWinCondition* GetWinCondition(const BoardData* board, const std::string& name) {
    if (board && !name.empty())
        for (auto* goal : board->Host().FindAllBelow<AbstractWinCondition>())
            if (goal->Host().name == name) return goal;
    return nullptr;
}

static RuleEntry DeserializeRuleEntry(const RuleEntryInfo& record, const BoardData* board) {
    RuleEntry entry;
    entry.spawnType = record.spawnType;
    entry.spawnColor = record.spawnColor;
    entry.randomType = record.randomType;
    entry.randomColor = record.randomColor;
    entry.health = record.health;
    entry.minDelayForceSpawnRules = record.minDelayForceSpawnRules;
    entry.initialGroup = record.initialGroup;
    entry.excluyentGroups = record.excluyentGroups;
    entry.winCondition = GetWinCondition(board, record.winCondition);
    entry.propertiesData = ConvertPropertiesDataSOToPropertiesData(record.propertiesData);
    return entry;
}

TileSpawnRule DeserializeTileSpawnRule(const TileSpawnRuleInfo& record, const BoardData* board) {
    TileSpawnRule rule;
    rule.isTileIgnoredByAntiMatchSystems = record.isTileIgnoredByAntiMatchSystems;
    rule.spawnSameTypeAsPrevious = record.spawnSameTypeAsPrevious;
    rule.numberOfExecutions = record.numberOfExecutions;
    rule.continueWithNextSpawnRule = record.continueWithNextSpawnRule;
    rule.ruleEntries.clear();
    for (auto& entry : record.ruleEntries) rule.ruleEntries.push_back(DeserializeRuleEntry(entry, board));
    return rule;
}

// ---- Spawners

TileSpawnerInfo SerializeTileSpawner(const TileSpawnerBehaviour& spawner) {
    TileSpawnerInfo record{.checkBoardProbability = spawner.checkBoardProbability,
                           .scaleMask = spawner.scaleMask,
                           .useAdaptiveSystem = spawner.AdaptiveDifficultyEnabled,
                           .adaptiveDifficultyParams = spawner.AdaptiveDifficultyParams,
                           .allowedColors = spawner.AllowedColors};
    for (auto& rule : spawner.tileSpawnRules) record.tileSpawnRules.push_back(SerializeTileSpawnRule(*rule));
    if (!spawner.possibleSpecialTilesTypes.empty())
        record.possibleSpecialTilesTypes = spawner.possibleSpecialTilesTypes;
    return record;
}

void DeserializeTileSpawner(const TileSpawnerInfo& record, const BoardData* board, TileSpawnerBehaviour& spawner) {
    if (record.possibleSpecialTilesTypes) spawner.possibleSpecialTilesTypes = *record.possibleSpecialTilesTypes;
    spawner.checkBoardProbability = record.checkBoardProbability;
    spawner.scaleMask = record.scaleMask;
    spawner.AdaptiveDifficultyEnabled = record.useAdaptiveSystem;
    spawner.AdaptiveDifficultyParams = record.adaptiveDifficultyParams;
    spawner.AllowedColors = record.allowedColors;
    if (record.tileSpawnRules.empty()) return;
    spawner.tileSpawnRules.clear();
    for (auto& rule : record.tileSpawnRules)
        spawner.tileSpawnRules.push_back(std::make_shared<TileSpawnRule>(DeserializeTileSpawnRule(rule, board)));
}

}    // namespace game
