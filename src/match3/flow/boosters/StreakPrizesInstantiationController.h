#pragma once

#include "data/AssetReferences.h"
#include "match3/flow/boosters/TileDelivery.h"

namespace game {

class StreakBagView;
struct Match3StreakBagData;
struct PrizesByTileTypeData;

// Brings what a streak of wins has earned: a bag slides in, its special tiles fly onto the board, and it leaves.
class StreakPrizesInstantiationController : public Component {
public:
    static inline Event<DefaultTile&> OnNewTriggerCreatedFromBooster;

    void Init(TileDelivery& shared) { delivery = &shared; }

    // The callback always comes, when the bag has left.
    void Execute(const Match3StreakBagData& bagPictures, const std::vector<SpriteReference>& prizesSprites,
                 std::vector<PrizesByTileTypeData*> currentStreakPrizes, std::function<void()> onComplete);

    float waitForStart = 0.01f;
    float waitBetweenEffects = 0.3f;
    float offsetToInstantiateStreakBag = 1000;    // it comes from so far to the left, and leaves so far to the right
    float durationOfStreakBagMovement = 1;
    Template objectToInstantiate;    // the bag
    Ref<SceneObject> streakCanvas;
    Template triggerSpawnTilePrefab;    // may be none

private:
    Routine ExecutePrizes(std::vector<PrizesByTileTypeData*> prizes, std::function<void()> onComplete);
    Routine ExecutePrizeEffect(std::vector<TileType> tiles);
    Routine SlideBagTo(float x);

    TileDelivery* delivery = nullptr;
    Ref<StreakBagView> streakBag;
};

}    // namespace game
