#pragma once

#include "data/AssetReferences.h"
#include "match3/flow/boosters/TileDelivery.h"

namespace game {

struct GenericBoosterEffect;

// Plays the boosters with which the player begins a level.
class BoosterController : public Component {
public:
    static inline Event<DefaultTile&> OnNewTriggerCreatedFromBooster;

    void Init(TileDelivery& shared) { delivery = &shared; }

    // Plays the boosters in turn; null entries are skipped. The callback always comes, even if the level has ended.
    void ExecuteBooster(std::vector<GenericBoosterEffect*> genericBoosterEffects, std::function<void()> OnComplete);

    float waitForStart = 0.5f;
    float waitBetweenEffects = 0.3f;
    Ref<SceneObject> comboInitialPosition;
    Template triggerSpawnTilePrefab;    // may be none

private:
    Routine Play(std::vector<GenericBoosterEffect*> effects, std::function<void()> onComplete);
    Routine PlaceTiles(const GenericBoosterEffect* effect);

    TileDelivery* delivery = nullptr;
};

}    // namespace game
