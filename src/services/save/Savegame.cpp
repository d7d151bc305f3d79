#include "Savegame.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "platform/Device.h"
#include "services/session/GameConfig.h"

namespace game {

std::vector<DogItemSaved> AdoptedDog::GetItems(DogItemType itemType) const {
    std::vector<DogItemSaved> items;
    std::ranges::copy_if(dogItemList, std::back_inserter(items), [&](auto& item) { return item.itemType == itemType; });
    return items;
}

void MicroQuestRetrievedElementData::Initialize() {
    level = 0;
    hasBeenInitializedBefore = true;
    retrievedAmountInCurrentLevel = 0;
    retrievedPrizes.clear();
    prizesToRetrieve.clear();
}

std::shared_ptr<DailyRewardCollected> DailyRewardCollected::Create() {
    return std::make_shared<DailyRewardCollected>(DailyRewardCollected{.timestampDate = The<Clock>().LocalNow()});
}

std::vector<std::shared_ptr<ProductBrought>> Savegame::InitialProducts() {
    return {std::make_shared<ProductBrought>(ProductBrought{
        .id = 1, .productId = 28, .tier = 1, .isPlacedInYard = true, .gridId = 1, .gridPosition = {15, 21}})};
}

std::shared_ptr<Savegame> Savegame::Create(const GameConfig& config) {
    auto made = std::make_shared<Savegame>();
    made->versionCheckedForReward = The<platform::Device>().system.ApplicationVersion();
    made->lives = made->maxLives = config.InitialLives;
    made->coins = config.InitialCoins;
    made->premiumCoins = config.InitialPremiumCoins;
    made->happinessLevel = 1;
    made->happinessInLevel = 484;
    made->musicEnabled = made->fxEnabled = true;
    made->productList = InitialProducts();
    made->currentProductBoughtIndex = 1;
    made->placementGridList = {1, 2, 3, 4, 5, 6};    // for earlier versions, which show nothing on other grids
    made->dailyRewardCollected = DailyRewardCollected::Create();
    return made;
}

}    // namespace game
