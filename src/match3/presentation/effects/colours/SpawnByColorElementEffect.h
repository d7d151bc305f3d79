#pragma once

#include "match3/presentation/effects/colours/DestroyByColorElementEffect.h"
#include "match3/presentation/effects/SpawnEffectForTile.h"

namespace game {

// A colour bomb combined with another special: it clears the board's predominant colour, and wherever it clears a tile,
// an effect for the kind of that special goes off.
class SpawnByColorElementEffect : public DestroyByColorElementEffect {
public:
    void Init(const TileList& tilesList) override;
    void SetDestroyColor(TileColorType color, bool random) override;    // the colour holds only until Execute

    std::vector<SpawnEffectForTile> effectsToSpawn;

    static Members Fields(auto list) {
        return Extend<AbstractDestroyElementEffect, &SpawnByColorElementEffect::effectsToSpawn>(list);
    }

    std::optional<SpawnEffectForTile> effectCandidate;

protected:
    void CalculateAffectedElements() override;
    void DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) override;
    virtual AbstractDestroyElementEffect* GetEffectForCombo() {
        return effectCandidate ? effectCandidate->MakeEffect() : nullptr;
    }
};

}    // namespace game
