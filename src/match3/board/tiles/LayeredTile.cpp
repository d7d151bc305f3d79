#include "LayeredTile.h"

namespace game {

void LayeredTile::EndHit(Callback onFinishHit) {
    DefaultTile::EndHit(std::move(onFinishHit));
    if (health <= 0) return;    // destroyed in the middle of the hit
    NotifyLayerDestroyed();
    RestoreTileState();
}

void LayeredTile::RestoreTileState() {
    if (health != 1) return;
    Release();
    IsMoveEnabled(true);
    canBeMovedByUser = true;
    TileType = game::TileType::NORMAL;
}

}    // namespace game
