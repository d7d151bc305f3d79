#include "SpawnByColorElementEffect.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

void SpawnByColorElementEffect::Init(const TileList& tilesList) {
    DestroyByColorElementEffect::Init(tilesList);
    for (auto& tile : tilesList)
        if (tile && tile->TileType != TileType::SPECIAL_BOMB_COLOR) spawned = tile->destroyEffectPrefab;
}

void SpawnByColorElementEffect::CalculateAffectedElements() {
    SetDestroyColor(destroyColor, destroyColor == TileColorType::None);
    DestroyByColorElementEffect::CalculateAffectedElements();
}

void SpawnByColorElementEffect::DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) {
    DestroyByColorElementEffect::DestroyAffectedElement(element, forceDestroy, useEffect);
    if (auto* piece = dynamic_cast<Match3BoardPiece*>(&element); piece && spawned) SetOff(spawned, *piece);
}

}    // namespace game
