#include "BH_LayeredTile.h"

#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/board/tiles/LayerElementView.h"
#include "match3/board/tiles/Removal.h"
#include "match3/board/View.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"

namespace game {

void BH_LayeredTile::InitComponent(bool forceInit) {
    if (Initialized && !forceInit) return;
    LayeredTile::InitComponent(forceInit);
    if (TileType == game::TileType::EXPANSIVE_TILE && health > 1)
        LogError(Host().name + " this EXPANSIVE_TILE has more than 1 health point!!");
    start.Await(*this, [this] { OnStartGame(); });
    if (view)
        viewHits = view->OnViewEndHit.Subscribe([this](View&) {
            if (health > 0) RestoreTileState();
        });
}

void BH_LayeredTile::OnEnable() {
    LayeredTile::OnEnable();
    neighbours = Match3BoardPiece::OnTileDestroyed.Subscribe(this, &BH_LayeredTile::HandleOnTileDestroyed);
}

void BH_LayeredTile::OnDisable() {
    LayeredTile::OnDisable();
    neighbours.Disconnect();
}

// ---- Freeing the tile inside

void BH_LayeredTile::RestoreTileState() {
    if (health != 1) return;
    OnLayeredTileLiberated.Raise(*this);
    if (PlaceLiberatedTile()) RemoveFromBoard(*this, this, false);
}

const DefaultTile* BH_LayeredTile::TileInside() const {
    SceneObject* prefab = tilePrefabAfterLiberation;
    return prefab ? &prefab->Need<DefaultTile>() : nullptr;
}

DefaultTile* BH_LayeredTile::PlaceLiberatedTile() {
    auto* wanted = TileInside();
    if (!wanted || !BoardPiece()) return nullptr;
    auto& provider = *Board->Provider;
    auto* tile = provider.GetTile(wanted->TileType, wanted->color);
    if (!tile) tile = provider.GetTile(game::TileType::NORMAL, provider.GetRandomColor());
    if (tile) Board->BoardRenderer()->AttachTileToBoardAt(*BoardPiece(), tile);
    return tile;
}

DefaultTile* BH_LayeredTile::ReleaseTile() {
    OnLayeredTileLiberated.Raise(*this);
    auto* released = PlaceLiberatedTile();
    if (!released) return nullptr;
    Board->BoardRenderer()->AttachTileToBoardAt(*BoardPiece(), this);
    // A collectible leaves the board by itself. A plain tile, which comes when the level lacks the wanted one, doesn't.
    if (released->TileType == game::TileType::NORMAL) released->Host().Destroy();
    return released;
}

// ---- Neighbours

static bool IsLinked(const Match3BoardPiece& piece, const Match3BoardPiece& other) {
    return (piece.Left() == &other && other.Right() == &piece) || (piece.Right() == &other && other.Left() == &piece) ||
           (piece.Top() == &other && other.Bottom() == &piece) || (piece.Bottom() == &other && other.Top() == &piece);
}

bool BH_LayeredTile::IsTileNeighbor(const DefaultTile* tile) const {
    return BoardPiece() && tile && tile->BoardPiece() && IsLinked(*BoardPiece(), *tile->BoardPiece());
}

// Whether the tile goes without harm to its neighbours, as when a homing special hits it or ground spreads over it.
static bool GoesSilently(const DefaultTile& tile) {
    return tile.IsCoveredByGround() || dynamic_cast<TargetTravellerElementEffect*>(tile.sourceDestroy.Get());
}

void BH_LayeredTile::HandleOnTileDestroyed(Match3BoardPiece&, DefaultTile& destroyed) {
    if (!isDestructibleWithNearbyDestruction || isBeingDestroyed || !IsTileNeighbor(&destroyed)) return;
    bool isPlayed = destroyed.TileType == game::TileType::NORMAL || dynamic_cast<DestructibleComboTile*>(&destroyed);
    auto& cellOwner = BoardPiece()->owner;
    bool isInSameEffect = cellOwner && cellOwner == destroyed.BoardPiece()->owner;
    if (isPlayed && !isInSameEffect && !GoesSilently(destroyed)) DestroyTile(this);
}

void BH_LayeredTile::DrawAboveOverlay(int sortingOrder) {
    for (auto* layer : Host().FindAllBelow<LayerElementView>(Include::All)) {
        layer->SetSpriteLayerToUI();
        layer->spriteRenderer->sortingOrder = sortingOrder;
    }
}

}    // namespace game
