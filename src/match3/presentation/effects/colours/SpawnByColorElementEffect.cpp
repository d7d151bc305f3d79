#include "SpawnByColorElementEffect.h"

#include "engine/base/Process.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/presentation/effects/EffectsController.h"

namespace game {

void SpawnByColorElementEffect::Init(const TileList& tilesList) {
    DestroyByColorElementEffect::Init(tilesList);
    if (auto found = FindCandidate(effectsToSpawn, tilesList)) effectCandidate = std::move(found);
}

void SpawnByColorElementEffect::SetDestroyColor(TileColorType color, bool random) {
    randomColor = random;
    destroyColor = random ? DrawColorOfLevel({}) : color;
}

void SpawnByColorElementEffect::CalculateAffectedElements() {
    if (!Origin()) return;
    auto& board = *Origin()->Board;
    destroyColor = board.ProbabilisticBoardController()->GetPredominantColorInBoard();
    for (auto* piece : board.GetAllPieces(true))
        if (auto* tile = piece->Tile(); tile && tile->color == destroyColor && tile->TileType == TileType::NORMAL)
            Affect(piece);
}

void SpawnByColorElementEffect::DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) {
    DestroyByColorElementEffect::DestroyAffectedElement(element, forceDestroy, useEffect);
    if (auto* effect = GetEffectForCombo()) SetOff(*effect, element.Host().Position(), &element);
}

}    // namespace game
