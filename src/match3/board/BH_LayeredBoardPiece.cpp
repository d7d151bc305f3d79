#include "BH_LayeredBoardPiece.h"

#include "engine/base/Enumeration.h"
#include "match3/board/tiles/BH_LayeredTile.h"
#include "match3/board/View.h"

namespace game {

void BH_LayeredBoardPiece::OnStart() {
    SceneObject* prefab = layerViewGrassCenter;
    if (!prefab || (view && viewPrefab)) return;
    auto& grass = Copy(*prefab, &Host());
    grass.LocalPosition({});
    view = grass.Find<View>();
    if (view) view->Init(this, false);
}

// Only a tile that the player clears costs a layer: layered tiles go with their own last layer, collectibles and
// droppers leave by themselves, and ground that spreads takes the place of a tile.
bool BH_LayeredBoardPiece::CostsLayer(const DefaultTile& destroyed) const {
    return LayeredBoardPiece::CostsLayer(destroyed) && !dynamic_cast<const BH_LayeredTile*>(&destroyed) &&
           !destroyed.IsCoveredByGround() && destroyed.TileType != TileType::DROPPER &&
           !NameOf(destroyed.TileType).contains("COLLECTIBLE");
}

bool BH_LayeredBoardPiece::AllowSpawnTile() const {
    bool isGround = boardPieceType == BoardPieceType::LAYER || boardPieceType == BoardPieceType::LAYER_TREASURE;
    return isGround && (!Tile() || Tile()->TileType == TileType::NORMAL);
}

}    // namespace game
