#pragma once

#include "data/AssetReferences.h"
#include "match3/presentation/effects/DestroyByColorElementEffect.h"

namespace game {

// A colour bomb combined with another special: wherever it clears a tile, the effect of that special goes off.
class SpawnByColorElementEffect : public DestroyByColorElementEffect {
public:
    void Init(const TileList& tilesList) override;

protected:
    void CalculateAffectedElements() override;
    void DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) override;

private:
    Template spawned;
};

}    // namespace game
