#include "BH_BoardFX.h"

#include "engine/drawing/Particles.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/AbstractTileInput.h"
#include "match3/board/tiles/BH_DefaultTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/board/BH_BoardAnimations.h"

namespace game {

void BH_BoardFX::OnCreate() { Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &BH_BoardFX::Init)); }

void BH_BoardFX::Init() {
    auto& animations = Host().Need<BH_BoardAnimations>();
    play = Connections();
    play += Match3BoardElement::OnStartElementHit.Subscribe(this, &BH_BoardFX::OnAnyElementDestroyedHandler);
    play += Match3BoardElement::OnStartElementDestroy.Subscribe(this, &BH_BoardFX::OnAnyElementDestroyedHandler);
    play += animations.onCombineTilesForComboStarted.Subscribe(this, &BH_BoardFX::OnCombineTilesForComboStartedHandler);
    play += animations.onSwitchAnimationStartedWithParams.Subscribe([this](auto*, auto*, bool) { UnselectTileTap(); });
    play += AbstractTileInput::OnTapGestureRecognized.Subscribe([this](auto&) { UnselectTileTap(); });
    play += DefaultTile::OnTileTap.Subscribe(this, &BH_BoardFX::OnTileTapHandler);
}

void BH_BoardFX::UnselectTileTap() {
    if (currentBoardTap) currentBoardTap->Need<Particles>().emitter.loops = false;
    currentBoardTap = nullptr;
    currentBoardPieceTap = nullptr;
}

void BH_BoardFX::OnTileTapHandler(DefaultTile& tile) {
    SceneObject* marker = boardTap;
    auto* piece = tile.BoardPiece();
    if (!marker || !piece) return;
    if (currentBoardTap) {
        currentBoardTap->Position(piece->Host().Position());
        for (bool active : {false, true}) currentBoardTap->Active(active);    // the marker begins anew
    } else currentBoardTap = &Copy(*marker, piece->Host().Position());
    if (piece == currentBoardPieceTap.Get()) UnselectTileTap();
    else currentBoardPieceTap = piece;
}

void BH_BoardFX::SpawnHighLight(const Match3BoardPiece* piece) const {
    if (SceneObject* highlight = piece ? boardHighlight : Template())
        Copy(*highlight, piece->Host().Position(), &piece->Host());
}

void BH_BoardFX::OnAnyElementDestroyedHandler(Match3BoardElement& element) {
    UnselectTileTap();
    if (auto* tile = dynamic_cast<DefaultTile*>(&element)) SpawnHighLight(tile->BoardPiece());
}

void BH_BoardFX::OnCombineTilesForComboStartedHandler(const TileList& tiles, Match3BoardPiece&) {
    UnselectTileTap();
    for (auto& tile : tiles)
        if (dynamic_cast<BH_DefaultTile*>(tile.Get())) SpawnHighLight(tile->BoardPiece());
}

}    // namespace game
