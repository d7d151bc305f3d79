#pragma once

#include "data/BoardTypes.h"
#include "data/BoosterInfo.h"
#include "data/Cost.h"
#include "data/Engine.h"
#include "data/PowerUpInfo.h"
#include "engine/base/DataAssets.h"

namespace game {

// The values by which the game is tuned. Nothing changes them while it runs.
class GameConfig : public DataAsset {
public:
    int blockLevelInfoCloseUntil = 3;               // below this level, the window before a level can't be closed
    std::vector<int> extraMovesContinues;           // by how often the level was continued; the last one repeats
    std::vector<TileType> specialTilesContinues;    // special tile of each continue, NORMAL for none; the last repeats
    int extraSecondsContinue = 15;                  // in place of the moves, against the clock
    int quantityBuyLives = 5;
    Cost costBuyLives{.hardCoins = 9};
    int InitialCoins = 100;
    int InitialPremiumCoins = 10;
    int InitialLives = 5;    // also the most that a new player can have
    float IpadGameCameraSize = 5.5f;
    float IphoneGameCameraSize = 4.92f;
    std::vector<PowerUpPackage> powerUpPackageCostList;
    std::vector<BoosterPackage> boosterPackageList;
    int safeZoneMinLevel = 5;    // whoever loses up to here, with one life at most, gets unlimited lives
    int safeZoneMinutesInfiniteLifes = 60;
    bool gemsShopEnabled = false;
    int packsToShowInBasicMode = 5;

    static Members Fields(auto list) {
        using G = GameConfig;
        return Named<&G::blockLevelInfoCloseUntil, &G::extraMovesContinues, &G::specialTilesContinues,
                     &G::extraSecondsContinue, &G::quantityBuyLives, &G::costBuyLives, &G::InitialCoins,
                     &G::InitialPremiumCoins, &G::InitialLives, &G::IpadGameCameraSize, &G::IphoneGameCameraSize,
                     &G::powerUpPackageCostList, &G::boosterPackageList, &G::safeZoneMinLevel,
                     &G::safeZoneMinutesInfiniteLifes, &G::gemsShopEnabled, &G::packsToShowInBasicMode>(list);
    }
};

}    // namespace game
