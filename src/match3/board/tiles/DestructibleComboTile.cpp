#include "DestructibleComboTile.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/engine/matches/MatchRuleComboBase.h"

namespace game {

bool DestructibleComboTile::CanBeDestroyed(const Component* source) const {
    if (isBeingDestroyed || sourceDestroy) return false;
    return !owner || owner.Get() == source || dynamic_cast<MatchRuleComboBase*>(owner.Get());
}

bool CanSwitchTo(const DefaultTile& tile, const Match3BoardPiece* target) {
    if (!tile.Board) LogError("Tile " + tile.Host().name + " has no BoardData reference!");
    bool isTargetFixed = target && target->Tile() && !target->Tile()->CanBeMovedByUser();
    return !isTargetFixed && tile.DefaultTile::CanMoveAt(target);
}

bool DestructibleComboTile::CanMoveAt(const Match3BoardPiece* target) const { return CanSwitchTo(*this, target); }

void DestructibleComboTile::RaiseEventTileTap() {
    CheckTapTile();
    DefaultTile::RaiseEventTileTap();
}

void DestructibleComboTile::RaiseEventSwitchSuccess(DefaultTile* other) {
    bool isSameKind = other && other->TileType == TileType;
    bool isTurn = !destroyOnlyBeingSourceOfInput || tileMovedByUser;
    if (destroyOnSwitch && !isSameKind && !isBeingDestroyed && !owner && isTurn) DestroyTile(this);
}

}    // namespace game
