#include "DestroyByColorElementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/effects/EffectsController.h"

namespace game {

void DestroyByColorElementEffect::SetDestroyColor(TileColorType color, bool random) {
    randomColor = random;
    auto* controller = random ? FindController<EffectsController>() : nullptr;
    destroyColor = controller ? controller->GetRandomColorForDestroyByColorEffect() : color;
}

void DestroyByColorElementEffect::CalculateAffectedElements() {
    if (!Origin() || destroyColor == TileColorType::None) return;
    for (auto* piece : Origin()->Board->GetAllPieces(true)) {
        auto* tile = piece->Tile();
        if (tile && tile->color == destroyColor && tile->TileType == TileType::NORMAL && !tile->owner) Affect(piece);
    }
}

}    // namespace game
