#include "LevelCompletedPopup.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "data/Dog.h"
#include "data/LevelGame.h"
#include "data/ProductInfo.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "home/products/ProductsManager.h"
#include "ui/popups/dogparty/UnlockedDogPartyController.h"
#include "ui/popups/rewards/UnlockedShopItem.h"

namespace game {

void LevelCompletedPopup::Initialize() {
    BasePopup::Initialize();
    spawnCoins.Stop();
    counting.Kill();
    isRevealed = false;
    for (auto& label : {levelCompletedCoinsText, levelBonusCoinsText, totalCoinsText}) label->text = "0";
    for (auto& item : std::exchange(itemObjectsToShowList, {})) item->DestroyNow();
    shopItemsContainer->Active(false);
    dogItemsContainer->Active(false);
    animator->SetBool("dogUnlocked", dogUnlocked);
}

void LevelCompletedPopup::SetupCoins(int current, int ofLevel, int bonus, int total) {
    currentCoins = current;
    levelCompletedCoins = ofLevel;
    levelBonusCoins = bonus;
    totalCoins = total;
}

void LevelCompletedPopup::SetupPopup(const LevelGame& level, const Dog* dog, UnlockedDogPartyController* party,
                                     int levelCompleted) {
    dogUnlocked = dog;
    unlockedDogPartyController = party;
    levelLabel->text = Format(Translate("LevelWithParameterKeyId"), level.id);
    if (okBtn) okBtn->Host().Active(!party);
    if (!party) PrepareUnlockedProducts(levelCompleted);
    levelCompletedCoinsText->text = ToText(levelCompletedCoins);
    levelBonusCoinsText->text = ToText(levelBonusCoins);
    levelBonusTransform->Active(level.freeFallEnabled);
    spawnCoins = StartRoutine(CountCoins());
}

void LevelCompletedPopup::PrepareUnlockedProducts(int levelCompleted) {
    std::vector<int> listed;
    for (auto* product : productsList->products) {
        if (std::ssize(listed) >= limitProducts) break;
        if (product->unlocksAtLevel != levelCompleted || product->productSkins.empty()) continue;
        if (!Service<ProductsManager>().IsProductUnlocked(*product)) continue;
        if (std::ranges::count(listed, product->id) > 0) continue;
        auto& item = Copy(*unlockedItem, shopItemsContainer.Get());
        item.Need<UnlockedShopItem>().icon->sprite = product->productSkins.front().shopGameObject;
        item.Active(false);
        listed.push_back(product->id);
        itemObjectsToShowList.emplace_back(&item);
    }
    shopItemsContainer->Active(!listed.empty());
}

Routine LevelCompletedPopup::CountCoins() {
    co_await Seconds{timeBetweenIncrements};
    PostSound("CoinsTotal");
    counting = Change(0, totalCoins, timeIncrementCoinsText, [this](int coins) {
                   totalCoinsText->text = ToText(coins);
               }).Target(*this);
}

void LevelCompletedPopup::ShowHiddenItems() {
    if (std::exchange(isRevealed, true)) return;
    spawnCoins.Stop();
    counting.Kill();
    totalCoinsText->text = ToText(totalCoins);
    if (okBtn) okBtn->Host().Active(true);
    if (dogUnlocked) {
        animator->SetTrigger("dogUnlockedComplete");
        dogImage->sprite = dogUnlocked->imagePortrait;
        dogItemsContainer->Active(true);
        return;
    }
    for (auto& item : itemObjectsToShowList) {
        item->Active(true);
        PostSound("NewItem_Reward");
    }
}

void LevelCompletedPopup::LevelCompletedOk() {
    if (IsWaiting()) Close();
}

void LevelCompletedPopup::Close() {
    BasePopup::Close();
    if (unlockedDogPartyController) unlockedDogPartyController->Close();
}

}    // namespace game
