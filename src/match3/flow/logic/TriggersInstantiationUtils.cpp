#include "TriggersInstantiationUtils.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game::TriggersInstantiationUtils {

bool IsCandidate(const Match3BoardPiece* piece) {
    auto* tile = piece && !piece->IsEmpty() ? piece->Tile() : nullptr;
    return tile && tile->TileType == TileType::NORMAL && tile->health == 1 && !tile->isBeingDestroyed;
}

Candidates CalculateCandidateBoardPieces() {
    Candidates pieces;
    if (auto* board = Match3BoardGameLogic::CurrentBoard())
        for (auto* piece : board->GetAllPieces(true))
            if (PossibleMatchesController::IsInReach(*piece) && IsCandidate(piece)) pieces.emplace_back(piece);
    return pieces;
}

Match3BoardPiece* GetRandomBoardPiece(Candidates& pieces) {
    std::erase_if(pieces, [](auto& piece) { return !IsCandidate(piece.Get()); });
    if (pieces.empty()) return nullptr;
    auto chosen = pieces.begin() + The<Random>().Range(0, static_cast<int>(pieces.size()));
    auto* piece = chosen->Get();
    pieces.erase(chosen);
    return piece;
}

void LaunchSpawnTween(SceneObject& tile, const SpawnTween& popIn) {
    tile.LocalScale({});
    Sequence()
        .Wait(popIn.delay)
        .Append(Scale(tile, popIn.upVector, popIn.upTime).Ease(popIn.easeType))
        .Append(Scale(tile, popIn.downVector, popIn.downTime).Ease(popIn.easeType));
}

DefaultTile* Replace(Match3BoardPiece& piece, TileType type, const SpawnTween& popIn) {
    piece.Lock();
    if (auto* old = piece.Tile()) {
        old->wasOnAnyElementDestroyedRaised = true;
        old->Host().DestroyNow();
    }
    auto* made = piece.Board->Provider->GetTile(type, TileColorType::None);
    if (made) {
        piece.Board->BoardRenderer()->AttachTileToBoardAt(piece, made);
        LaunchSpawnTween(made->Host(), popIn);
    }
    piece.Unlock();
    return made;
}

}    // namespace game::TriggersInstantiationUtils
