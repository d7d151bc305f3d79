#include "BH_MultiBoardPieceLayeredTile.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/base/Strings.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/TextOf.h"
#include "match3/board/tiles/Removal.h"
#include "match3/presentation/views/BH_ChainLayeredTileView.h"

namespace game {

static constexpr int healthOfSlave = 1'000'000;    // no hit can take it

// ---- The rectangle

void BH_MultiBoardPieceLayeredTile::InitComponent(bool forceInit) {
    bool isNew = !Initialized;
    BH_LayeredTile::InitComponent(forceInit);
    if (!isNew || !isTileMaster) return;
    if (!view) return LogError(TextOf(this) + " HAS NO VIEW ATTACHED!!");
    auto* scheme = multiBoardPiecesSchemesList ? multiBoardPiecesSchemesList->Find(piecesDimensions) : nullptr;
    if (scheme && scheme->rows > 0 && scheme->cols > 0) SetupMasterTile(*scheme);
    else LogError("MultiBoardPiecesScheme NOT FOUND. Check the asset!!");
}

void BH_MultiBoardPieceLayeredTile::SetupMasterTile(const BH_MultiBoardPiecesScheme& scheme) {
    placing = OnBoardPieceChanged.Subscribe([this, rows = scheme.rows, cols = scheme.cols](DefaultTile&) {
        placing.Disconnect();
        FillRectangle(rows, cols);
    });
}

void BH_MultiBoardPieceLayeredTile::FillRectangle(int rows, int cols) {
    if (!BoardPiece()) return;
    Board = BoardPiece()->Board;
    auto first = BoardPiece()->boardPosition;
    if (first.Row + rows > Board->numRows || first.Col + cols > Board->numColumns)
        return LogError("Multiboardpiece tile OUT OF BOARD!!!");
    for (int row = first.Row; row < first.Row + rows; ++row)
        for (int column = first.Col; column < first.Col + cols; ++column) {
            auto* piece = (*Board)[row, column];
            if (!piece || piece->IsEmpty() || piece == BoardPiece()) continue;
            if (dynamic_cast<BH_MultiBoardPieceLayeredTile*>(piece->Tile()))
                LogError(Format("Multiboardpiece tiles OVERLAPPING!!! Position [{0},{1}]", row, column));
            else AddSlave(*piece);
        }
}

void BH_MultiBoardPieceLayeredTile::AddSlave(Match3BoardPiece& piece) {
    auto* slave = Board->Provider->GetTile<BH_MultiBoardPieceLayeredTile>(TileType, color);
    if (!slave) return;
    slave->isTileMaster = false;
    slave->masterTile = this;
    slave->health = healthOfSlave;
    if (slave->view) slave->view->Host().DestroyNow();
    slave->view = view;

    piece.Lock();
    if (piece.Tile()) piece.Tile()->Host().DestroyNow();
    Board->BoardRenderer()->AttachTileToBoardAt(piece, slave);
    piece.Unlock();
    multiBoardpieceLayeredTileList.emplace_back(slave);
}

// Skips slaves that are being removed anyway, as when the whole board is.
void BH_MultiBoardPieceLayeredTile::DestroySlavesTiles() {
    for (auto& slave : std::exchange(multiBoardpieceLayeredTileList, {})) {
        if (!slave || !slave->IsWorking()) continue;
        slave->view = nullptr;
        slave->health = 1;
        slave->forceSlaveDestroy = true;
        RemoveFromBoard(*slave, this, false);
    }
}

void BH_MultiBoardPieceLayeredTile::OnDestroy() {
    DestroySlavesTiles();
    BH_LayeredTile::OnDestroy();
}

// ---- Hits

void BH_MultiBoardPieceLayeredTile::Destroy(Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit,
                                            bool forceCallOnFinishDestroy) {
    if (!isTileMaster && !forceSlaveDestroy) {
        if (masterTile)
            masterTile->Destroy(source, forceDestroy, useEffect, std::move(onFinishHit), forceCallOnFinishDestroy);
        return;
    }
    auto* layers = dynamic_cast<BH_ChainLayeredTileView*>(view.Get());
    if (layers && !isBeingDestroyed && (layers->lastLayerOnLastHit || health > 1)) PlayHitFX();
    BH_LayeredTile::Destroy(source, forceDestroy, useEffect, std::move(onFinishHit), forceCallOnFinishDestroy);
}

void BH_MultiBoardPieceLayeredTile::NearbyMatchDetected(const TileList& tiles) {
    DestroyTile(tiles.empty() ? nullptr : tiles.front().Get(), true);
}

void BH_MultiBoardPieceLayeredTile::PlayHitFX() { PostSound(hitSound); }

}    // namespace game
