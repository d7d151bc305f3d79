#include "AbstractMatchesFinder.h"

#include "match3/board/BoardData.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/ComboMatchRuleTilesCombined.h"

namespace game {

void AbstractMatchesFinder::DestroyAllMatches(bool considerCombinationOfTriggers) {
    auto matches = std::exchange(matchAdvancedData, {});
    for (auto& match : matches) Register(match);
    for (auto& match : matches) {
        if (!match.rule || match.tiles.empty()) continue;
        if (dynamic_cast<ComboMatchRuleTilesCombined*>(match.rule.Get()) && !considerCombinationOfTriggers) continue;
        if (std::ranges::all_of(match.tiles, [](auto& tile) { return tile && tile->ActiveForMatch(); }))
            match.rule->RaiseMatchActions(match.tiles, true);
    }
}

void AbstractMatchesFinder::Register(const MatchData& match) {
    auto& places = lastMatches[indexLastMatches];
    places.clear();
    for (auto& placed : PlacesOf(match.tiles)) places.push_back(placed.place);
    indexLastMatches = (indexLastMatches + 1) % lastMatches.size();
}

bool AbstractMatchesFinder::SameLastMatches() const {
    auto& first = lastMatches.front();
    return !first.empty() &&
           std::ranges::all_of(lastMatches, [&](auto& places) { return std::ranges::is_permutation(places, first); });
}

MatchRuleBase* AbstractMatchesFinder::BetterRule(MatchRuleBase* one, MatchRuleBase* other) const {
    auto isEither = [=](auto& rule) { return rule.Get() == one || rule.Get() == other; };
    auto best = std::ranges::find_if(rules, isEither);
    return best == rules.end() ? nullptr : best->Get();
}

MatchRuleBase* AbstractMatchesFinder::GetBestRuleOfMatches(const std::vector<MatchData>& matches) const {
    MatchRuleBase* best = nullptr;
    for (auto& match : matches) best = BetterRule(best, match.rule.Get());
    return best;
}

int AbstractMatchesFinder::MinTiles() const {
    auto plain =
        std::ranges::find_if(rules, [](auto& rule) { return rule && typeid(*rule) == typeid(MatchRulePoints); });
    return plain == rules.end() ? 3 : (*plain)->MinTiles;
}

}    // namespace game
