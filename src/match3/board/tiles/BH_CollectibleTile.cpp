#include "BH_CollectibleTile.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/tiles/Removal.h"

namespace game {

void BH_CollectibleTile::OnStart() {
    RemoveFromBoard(*this, this, true);
    if (TileType == game::TileType::COLLECTIBLE) PostSound("TileBeefGoal");
}

}    // namespace game
