#pragma once

#include "match3/board/BoardStart.h"
#include "match3/board/tiles/LayeredTile.h"

namespace game {

// The game's layered tile: when its last layer is gone, a fresh tile takes its place.
class BH_LayeredTile : public LayeredTile {
public:
    static inline Event<BH_LayeredTile&> OnLayeredTileLiberated;

    void InitComponent(bool forceInit) override;
    void RestoreTileState() override;
    bool BreaksBesideMatch() const override {
        return isDestructibleWithNearbyDestruction || isDestructibleWithNearbyMatches;
    }
    const DefaultTile* TileInside() const override;
    // Whether the cells of the two tiles are linked both ways, also over holes and portals.
    bool IsTileNeighbor(const DefaultTile* tile) const;

    // Draw its layers above the dark overlay of a tutorial. The view's UpdateSortingOrder takes them back.
    void UpdateChainSortingOrder() { DrawAboveOverlay(3); }
    void UpdateIceSortingOrder() { DrawAboveOverlay(4); }

    Template tilePrefabAfterLiberation;    // tells the kind and colour of the fresh tile; without one this tile stays
    bool isDestructibleWithNearbyDestruction = false;    // also breaks when a neighbour goes

    static Members Fields(auto list) {
        return Extend<LayeredTile>(
            list, Field("isDestructibleWithNearbyDestruction", &BH_LayeredTile::isDestructibleWithNearbyDestruction));
    }

    void OnEnable() override;
    void OnDisable() override;

protected:
    bool PreDestroy() override { return PreDestroyGameTile(true); }
    virtual void OnStartGame() { RestoreTileState(); }

    // Puts a fresh tile into its cell. Null when it has no template for one.
    DefaultTile* PlaceLiberatedTile();
    // For a container, which gives away a fresh tile and stays in its cell. The fresh tile leaves the board by itself.
    DefaultTile* ReleaseTile();

    Connection viewHits;    // RestoreTileState is called again when the view has ended a hit

private:
    void HandleOnTileDestroyed(Match3BoardPiece& piece, DefaultTile& destroyed);
    void DrawAboveOverlay(int sortingOrder);

    BoardStart start;
    Connection neighbours;
};

}    // namespace game
