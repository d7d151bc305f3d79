#include "BH_CrossDestroyElementsEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/presentation/effects/SpawnEffectForTile.h"

namespace game {

void BH_CrossDestroyElementsEffect::Init(const TileList& tilesList) {
    AbstractDestroyElementEffect::Init(tilesList);
    rowPositions.clear();
    columnPositions.clear();
}

void BH_CrossDestroyElementsEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    PostSound(effectSound);
    AbstractDestroyElementEffect::Execute(elementPosition, std::move(onFinish));
    if (rowEffect && columnEffect) launching = StartRoutine(PlayEffects());
}

// The origin counts even if it is claimed: the two rockets that the player has spent must not come to nothing.
void BH_CrossDestroyElementsEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    auto add = [origin](Elements& band, BoardCoord away) {
        auto at = origin->boardPosition + away;
        auto* piece = origin->Board->IsValidCoord(at.Row, at.Col) ? (*origin->Board)[at] : nullptr;
        if (piece && (!piece->owner || piece == origin)) band.emplace_back(piece);
    };
    for (int i = 1 - affectedRatio; i < affectedRatio; ++i) {
        add(rowPositions, {0, i});
        add(columnPositions, {i, 0});
    }
}

Routine BH_CrossDestroyElementsEffect::PlayEffects() {
    StartRoutine(ShakeBoard(0, 0.5f));
    auto lamps = SetOffAll(columnEffect, rowPositions, {});
    if (delayBetweenEffects > 0) co_await Seconds{delayBetweenEffects};
    SetOffAll(rowEffect, columnPositions, lamps);
}

// Sets off an effect at each cell, and returns the lamps that they hit.
BH_CrossDestroyElementsEffect::Elements
BH_CrossDestroyElementsEffect::SetOffAll(const SceneObject* prefab, const Elements& cells, const Elements& spared) {
    Elements lamps;
    for (auto& cell : cells) {
        auto* effect = cell ? InstanceDestructionEffect(prefab, *cell) : nullptr;
        if (!effect) continue;
        effect->Init({});
        effect->sparedElements = spared;
        effect->Execute(cell.Get(), nullptr);
        std::ranges::copy_if(effect->AffectedElements, std::back_inserter(lamps),
                             [](auto& hit) { return dynamic_cast<BH_LampTile*>(TileOn(hit.Get())); });
    }
    return lamps;
}

AbstractDestroyElementEffect* BH_CrossDestroyElementsEffect::InstanceDestructionEffect(const SceneObject* prefab,
                                                                                       Match3BoardElement& cell) {
    return CopyEffect(prefab, cell.Host().Position());
}

}    // namespace game
