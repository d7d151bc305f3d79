#include "BoosterController.h"

#include "match3/flow/boosters/GenericBoosterEffect.h"

namespace game {

void BoosterController::ExecuteBooster(std::vector<GenericBoosterEffect*> genericBoosterEffects,
                                       std::function<void()> OnComplete) {
    StartRoutine(Play(std::move(genericBoosterEffects), std::move(OnComplete)));
}

Routine BoosterController::Play(std::vector<GenericBoosterEffect*> effects, std::function<void()> onComplete) {
    co_await delivery->Prepare();
    co_await delivery->Pause(waitForStart);
    for (auto* effect : effects) {
        if (!effect) continue;
        if (!delivery->HasRoom()) break;
        co_await PlaceTiles(effect);
        effect->Execute();
        co_await delivery->Pause(waitBetweenEffects);
    }
    if (onComplete) onComplete();
}

Routine BoosterController::PlaceTiles(const GenericBoosterEffect* effect) {
    for (auto& tiles : effect->tileSpawnByTypeList)
        for (int i = 0; i < tiles.num && delivery->HasRoom(); ++i)
            co_await delivery->Deliver(tiles.tileType, triggerSpawnTilePrefab, comboInitialPosition->Position(),
                                       &OnNewTriggerCreatedFromBooster);
}

}    // namespace game
