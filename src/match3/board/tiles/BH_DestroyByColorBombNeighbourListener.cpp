#include "BH_DestroyByColorBombNeighbourListener.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/Move.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/presentation/effects/colours/DestroyByColorElementEffect.h"

namespace game {

using Listener = BH_DestroyByColorBombNeighbourListener;

Listener::BH_DestroyByColorBombNeighbourListener(const Listener&) = default;

void Listener::OnCreate() {
    Tile = &Host().Need<DefaultTile>();
    cellChanges = Tile->OnBoardPieceChanged.Subscribe(this, &Listener::HandleOnBoardPieceChanged);
}

void Listener::HandleOnBoardPieceChanged(DefaultTile& tile) {
    if (!Host().Find<Move>()) cellChanges.Disconnect();    // a tile without movement stays in its cell
    neighbours = Connections();
    if (!tile.BoardPiece()) return;
    for (auto side : {LinkType::Right, LinkType::Bottom, LinkType::Left, LinkType::Top})
        if (auto* neighbour = tile.BoardPiece()->Link(side))
            neighbours += neighbour->OnTileDestroyedNonStatic.Subscribe(this, &Listener::HandleOnTileDestroyed);
}

void Listener::HandleOnTileDestroyed(DefaultTile& destroyed) {
    bool isByColorBomb = dynamic_cast<DestroyByColorElementEffect*>(destroyed.sourceDestroy.Get());
    if (Tile && isByColorBomb && destroyed.TileType == TileType::NORMAL) Tile->DestroyTile(&destroyed);
}

}    // namespace game
