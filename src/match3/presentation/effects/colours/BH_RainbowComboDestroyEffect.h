#pragma once

#include "match3/presentation/effects/colours/SpawnByColorElementEffect.h"

namespace game {

// A colour bomb in combination: the tiles of a colour turn into specials like the other one, which then go off in turn.
// Its effectsToSpawn are templates of tiles.
class BH_RainbowComboDestroyEffect : public SpawnByColorElementEffect {
public:
    static inline Event<DefaultTile&> OnNewTriggerCreatedByMulticolor;    // before it is on the board

    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;
    void SetDestroyColor(TileColorType color, bool random) override;

    float lastClipAnimatorDuration = 0.4f;    // from the end of the last special to the end of the effect
    std::vector<SoundBySourceType> soundBySourceTypeList;

    static Members Fields(auto list) {
        return Extend<SpawnByColorElementEffect, &BH_RainbowComboDestroyEffect::lastClipAnimatorDuration,
                      &BH_RainbowComboDestroyEffect::soundBySourceTypeList>(list);
    }

protected:
    void RaiseOnEffectEnd() override;
    void DestroyAffectedElements() override;
    Routine DestroyAffectedElementsDelayed() override;
    void DestroyAffectedElement(Match3BoardElement& element, bool forceDestroy, bool useEffect) override;

private:
    void PlaceSpecial(Match3BoardPiece& cell);
    DefaultTile* GetTileForCombo(const Match3BoardPiece& cell) const;
    static std::vector<TileColorType> GetWinConditionColors();

    TileList specials;    // that it has made; they may fall before their turn
};

}    // namespace game
