#include "MatchRules.h"

#include "engine/scene/SceneObject.h"
#include "match3/engine/matches/BalloonMatchRules.h"
#include "match3/engine/matches/ComboMatchRuleTilesCombined.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/matches/MatchRuleShapes.h"

namespace game {

static std::vector<ComboTilesResult> SpecialsSwappedTogether() {
    constexpr auto bomb = TileType::SPECIAL_BOMB, row = TileType::SPECIAL_ROW, column = TileType::SPECIAL_COLUMN,
                   rainbow = TileType::SPECIAL_BOMB_COLOR, airplane = TileType::SPECIAL_AIRPLANE;
    Template bigBomb("effects/BigBomb"), cross("effects/Cross"), bigCross("effects/BigCross"),
        carrier("effects/AirplaneDrop"), swarm("effects/AirplaneCombo"), transformer("effects/RainbowCombo"),
        everything("effects/DoubleRainbow");
    std::vector<ComboTilesResult> results{
        {.tilesTypeToCombine = {bomb, bomb}, .effect = bigBomb, .affectedRatio = 2},
        {.tilesTypeToCombine = {row, row}, .effect = cross},
        {.tilesTypeToCombine = {row, column}, .effect = cross},
        {.tilesTypeToCombine = {column, column}, .effect = cross},
        {.tilesTypeToCombine = {bomb, row}, .effect = bigCross, .affectedRatio = 2},    // three rows and columns
        {.tilesTypeToCombine = {bomb, column}, .effect = bigCross, .affectedRatio = 2},
        {.tilesTypeToCombine = {airplane, airplane}, .effect = swarm, .affectedRatio = 3},
        {.tilesTypeToCombine = {airplane, bomb}, .effect = carrier},
        {.tilesTypeToCombine = {airplane, row}, .effect = carrier},
        {.tilesTypeToCombine = {airplane, column}, .effect = carrier},
        {.tilesTypeToCombine = {rainbow, bomb}, .effect = transformer},
        {.tilesTypeToCombine = {rainbow, row}, .effect = transformer},
        {.tilesTypeToCombine = {rainbow, column}, .effect = transformer},
        {.tilesTypeToCombine = {rainbow, airplane}, .effect = transformer},
        {.tilesTypeToCombine = {rainbow, rainbow}, .effect = everything, .affectedRatio = 51},    // the whole board
    };
    for (auto& result : results) result.delayToUnlockSources = 0;    // the two cells refill with the others
    return results;
}

template<class Rule> static Rule& AddRule(MatchesFinderByTiles& finder, std::string name, int minTiles) {
    auto& rule = finder.Host().AddChild(std::move(name)).Add<Rule>();
    rule.MinTiles = minTiles;
    if constexpr (std::derived_from<Rule, MatchRuleComboBase>) rule.WaitForCombineAnimWithTargetTiles = true;
    finder.rules.emplace_back(&rule);
    return rule;
}

MatchesFinderByTiles& AddMatchesFinder(SceneObject& parent) {
    auto& finder = parent.AddChild("MatchesFinder").Add<MatchesFinderByTiles>();

    AddRule<ComboMatchRuleTilesCombined>(finder, "Combined", 2).listComboTilesCombination = SpecialsSwappedTogether();
    auto& five = AddRule<MatchRuleLineCombo>(finder, "Line5", 5);
    five.specialTileForRow = five.specialTileForColumn = TileType::SPECIAL_BOMB_COLOR;
    AddRule<MatchRuleCross>(finder, "Cross", 5).specialTileForCross = TileType::SPECIAL_BOMB;
    AddRule<MatchRuleL>(finder, "L", 5).specialTileForL = TileType::SPECIAL_BOMB;
    auto& four = AddRule<MatchRuleLineCombo>(finder, "Line4", 4);
    four.specialTileForRow = TileType::SPECIAL_ROW;
    four.specialTileForColumn = TileType::SPECIAL_COLUMN;
    AddRule<MatchRuleSquare>(finder, "Square", 4).specialTileForSquare = TileType::SPECIAL_AIRPLANE;
    AddRule<MatchRuleBalloonWithSpecialPoints>(finder, "BalloonWithShape", 4);
    auto& balloon = AddRule<MatchRuleBalloonPoints>(finder, "Balloon", 3);
    balloon.specialTileForRow = TileType::SPECIAL_BALLOON;
    balloon.matchSound = "TileCreated";
    AddRule<MatchRulePoints>(finder, "Points", 3);
    AddRule<MatchRuleSpecial>(finder, "Special", 1);
    return finder;
}

}    // namespace game
