#include "MatchRuleBase.h"

#include "app/sound/SoundEventDispatcher.h"
#include "match3/board/ChildObjects.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DestructibleComboTile.h"

namespace game {

Batch PlacesOf(const TileList& tiles) {
    Batch batch;
    for (auto& tile : tiles)
        if (tile && tile->BoardPiece()) batch.push_back({tile.Get(), tile->BoardPiece()->boardPosition});
    return batch;
}

bool MatchRuleBase::IsMatchWith(const DefaultTile& tileA, const DefaultTile& tileB) const {
    return tileA.color == tileB.color && tileA.TileType != TileType::BALLOON && tileB.TileType != TileType::BALLOON &&
           CheckRuleEnabled();
}

bool MatchRuleBase::IsRuleCompleted(Batch& batch) const {
    return HasEnoughTiles(batch) && CheckRuleEnabled() && !ContainsBalloonTiles(batch);
}

bool MatchRuleBase::RuleCompletedWithBalloons(Batch& batch) const {
    return HasEnoughTiles(batch) && CheckRuleEnabled();
}

bool MatchRuleBase::ContainsDestructibleTiles(const Batch& batch) {
    return std::ranges::any_of(batch, [](auto& placed) { return dynamic_cast<DestructibleComboTile*>(placed.tile); });
}

bool MatchRuleBase::ContainsBalloonTiles(const Batch& batch) {
    return std::ranges::any_of(batch, [](auto& placed) { return placed.tile->TileType == TileType::BALLOON; });
}

void MatchRuleBase::RaiseMatchActions(const TileList& tileList, bool destroy) {
    if (!matchSound.empty()) SoundEventDispatcher::Instance()->PostEvent(matchSound);
    OnMatchRuleRaised.Raise(*this, tileList);
    if (destroy) DestroyTiles(tileList, true);
}

void MatchRuleBase::DestroyTiles(const TileList& tiles, bool useEffect) {
    for (auto& tile : tiles)
        if (tile && !tile->isBeingDestroyed) tile->DestroyTile(this, false, useEffect);
}

void MatchRuleBase::InitWith(const MatchRuleBase* other) {
    if (!other) return;
    MatchRulesSet = other->MatchRulesSet;
    MinTiles = other->MinTiles;
    TakeOverChildren(other->Host(), Host());
}

}    // namespace game
