#include "MatchRuleBase.h"

#include "match3/board/tiles/DefaultTile.h"

namespace game {

static bool IsBalloon(const Ref<DefaultTile>& tile) { return tile && tile->TileType == TileType::BALLOON; }

bool MatchRuleBase::IsMatchWith(const DefaultTile& tileA, const DefaultTile& tileB) {
    return CheckRuleEnabled() && tileA.CanBeMatched() && tileB.CanBeMatched() && tileA.color == tileB.color;
}

bool MatchRuleBase::IsRuleCompleted(TileList& tilesList) {
    return RuleCompletedWithBalloons(tilesList) && std::ranges::none_of(tilesList, IsBalloon);
}

bool MatchRuleBase::RuleCompletedWithBalloons(TileList& tilesList) {
    return CheckRuleEnabled() && static_cast<int>(tilesList.size()) >= MinTiles;
}

void MatchRuleBase::RaiseMatchActions(const TileList& tileList, bool destroy) {
    OnMatchRuleRaised.Raise(*this, tileList);
    if (!destroy) return;
    for (auto& tile : tileList)
        if (tile && !tile->isBeingDestroyed) tile->DestroyTile(this);
}

}    // namespace game
