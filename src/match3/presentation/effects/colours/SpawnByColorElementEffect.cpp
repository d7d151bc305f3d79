#include "SpawnByColorElementEffect.h"

#include "engine/base/Process.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/MosraUtils.h"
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

// The predominant colour is none that a goal wants. Where only such colours are left, a random one of them is cleared.
void SpawnByColorElementEffect::CalculateAffectedElements() {
    if (!Origin()) return;
    auto& board = *Origin()->Board;
    auto pieces = board.GetAllPieces(true);
    std::erase_if(pieces, [](auto* piece) { return !piece->Tile() || piece->Tile()->TileType != TileType::NORMAL; });
    auto fits = [this](auto* piece) { return piece->Tile()->color == destroyColor; };

    destroyColor = board.ProbabilisticBoardController()->GetPredominantColorInBoard();
    if (!pieces.empty() && std::ranges::none_of(pieces, fits))
        destroyColor = MosraUtils::GetRandomElement(pieces)->Tile()->color;
    for (auto* piece : pieces)
        if (fits(piece)) Affect(piece);
}

void SpawnByColorElementEffect::DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) {
    DestroyByColorElementEffect::DestroyAffectedElement(element, forceDestroy, useEffect);
    if (auto* effect = GetEffectForCombo()) SetOff(*effect, element.Host().Position(), &element);
}

}    // namespace game
