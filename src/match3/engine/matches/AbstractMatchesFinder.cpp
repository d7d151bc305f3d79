#include "AbstractMatchesFinder.h"

#include "match3/board/BoardData.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/MatchRuleBase.h"

namespace game {

AbstractMatchesFinder::AbstractMatchesFinder(const AbstractMatchesFinder&) = default;

void AbstractMatchesFinder::DestroyAllMatches(bool considerCombinationOfTriggers) {
    for (auto& match : std::exchange(matchAdvancedData, {})) {
        if (!match.rule || match.tiles.empty()) continue;
        if (match.rule->CombinesTriggers() && !considerCombinationOfTriggers) continue;
        if (std::ranges::all_of(match.tiles, [](auto& tile) { return tile && tile->ActiveForMatch(); }))
            match.rule->RaiseMatchActions(match.tiles, true);
    }
}

}    // namespace game
