#include "TriggersInstantiationUtils.h"

#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game::TriggersInstantiationUtils {

std::vector<Match3BoardPiece*> CalculateCandidateBoardPieces() {
    auto* board = Match3BoardGameLogic::CurrentBoard();
    auto pieces = board ? board->GetAllPieces(true) : std::vector<Match3BoardPiece*>();
    std::erase_if(pieces, [](auto* piece) {
        auto* tile = piece->IsEmpty() ? nullptr : piece->Tile();
        return !tile || tile->TileType != TileType::NORMAL || tile->health != 1 || tile->isBeingDestroyed;
    });
    return pieces;
}

Match3BoardPiece* GetRandomBoardPiece(std::vector<Match3BoardPiece*>& pieces) {
    auto* piece = MosraUtils::GetRandomElement(pieces);
    std::erase(pieces, piece);
    return piece;
}

static void PopUp(SceneObject& tile) {
    tile.LocalScale({});
    Sequence()
        .Append(Scale(tile, Vector3{1.2f, 1.1f, 1.1f}, 0.25).Ease(Ease::InOutSine))
        .Append(Scale(tile, 1, 0.125).Ease(Ease::InOutSine));
}

DefaultTile* Replace(Match3BoardPiece& piece, TileType type) {
    piece.Lock();
    if (auto* old = piece.Tile()) {
        old->wasOnAnyElementDestroyedRaised = true;
        old->Host().DestroyNow();
    }
    auto* made = piece.Board->Provider->GetTile(type, TileColorType::None);
    if (made) {
        piece.Board->BoardRenderer()->AttachTileToBoardAt(piece, made);
        PopUp(made->Host());
    }
    piece.Unlock();
    return made;
}

}    // namespace game::TriggersInstantiationUtils
