#include "BH_RescueTile.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/Removal.h"
#include "match3/board/View.h"

namespace game {

void BH_RescueTile::InitComponent(bool forceInit) {
    BH_DefaultTile::InitComponent(forceInit);
    sourceDestroy = this;
    CheckIfIsFloor();
}

void BH_RescueTile::RaiseEventTileMovingStopped() {
    BH_DefaultTile::RaiseEventTileMovingStopped();
    CheckIfIsFloor();
}

void BH_RescueTile::RaiseEventSwitchSuccess(DefaultTile* other) {
    BH_DefaultTile::RaiseEventSwitchSuccess(other);
    CheckIfIsFloor();
}

void BH_RescueTile::CheckIfIsFloor() {
    if (!BoardPiece() || !BoardPiece()->DropperActive || isBeingDestroyed) return;
    if (view) view->animator = nullptr;
    sourceDestroy = nullptr;
    health = 1;
    RemoveFromBoard(*this, this, true);
    PostSound("TileSlipperGoal");
}

}    // namespace game
