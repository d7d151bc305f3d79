#include "MatchRulePoints.h"

#include "match3/board/tiles/DefaultTile.h"

namespace game {

bool MatchRulePoints::KeepLine(Batch& batch) const {
    auto centre = batch.front().place;
    for (auto axis : {&BoardCoord::Col, &BoardCoord::Row}) {
        auto isOnLine = [=](const PlacedTile& placed) { return placed.place.*axis == centre.*axis; };
        if (std::ranges::count_if(batch, isOnLine) < MinTiles) continue;
        std::erase_if(batch, std::not_fn(isOnLine));
        return true;
    }
    return false;
}

bool MatchRulePoints::IsInLine(const Batch& batch, int BoardCoord::* axis) {
    return std::ranges::all_of(batch, [&](auto& placed) { return placed.place.*axis == batch.front().place.*axis; });
}

bool MatchRulePoints::IsRuleCompleted(Batch& batch) const {
    return MatchRuleBase::IsRuleCompleted(batch) && !ContainsDestructibleTiles(batch) && KeepLine(batch);
}

void MatchRulePoints::InitWith(const MatchRuleBase* other) {
    MatchRuleBase::InitWith(other);
    if (auto* points = dynamic_cast<const MatchRulePoints*>(other)) pointsPerTile = points->pointsPerTile;
}

bool MatchRuleByColor::IsRuleCompleted(Batch& batch) const {
    return MatchRuleBase::IsRuleCompleted(batch) &&
           std::ranges::all_of(batch, [this](auto& placed) { return placed.tile->color == tileColor; });
}

void MatchRuleByColor::InitWith(const MatchRuleBase* other) {
    MatchRuleBase::InitWith(other);
    if (auto* byColor = dynamic_cast<const MatchRuleByColor*>(other)) tileColor = byColor->tileColor;
}

}    // namespace game
