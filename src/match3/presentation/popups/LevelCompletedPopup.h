#pragma once

#include "data/AssetReferences.h"
#include "engine/motion/Tween.h"
#include "match3/presentation/popups/LevelPopup.h"

#include <vector>

namespace engine {
class Button;
class Image;
class Label;
}    // namespace engine

namespace game {

class UnlockedDogPartyController;
struct Dog;
struct LevelGame;
struct ProductsList;

// Counts up the coins of a won level, then reveals what the win has unlocked: products, or a dog. Its opener waits for
// OnPopupClosed.
//
//     popup.dogUnlocked = dog;
//     popup.Initialize();
//     PopUpManager::Instance()->Show(PopUpType::LevelComplete, false);
//     popup.SetupCoins(balance, level.coins, bonus, level.coins + bonus);
//     popup.SetupPopup(level, dog, party, maxLevelWon);
class LevelCompletedPopup : public LevelPopup {
public:
    void Initialize() override;
    void SetupCoins(int current, int ofLevel, int bonus, int total);
    void SetupPopup(const LevelGame& level, const Dog* dog, UnlockedDogPartyController* party, int levelCompleted);

    void ShowHiddenItems();    // at the end of the reveal, or when the player taps through it
    void LevelCompletedOk();
    using BasePopup::Close;
    void Close() override;

    const Dog* dogUnlocked = nullptr;

    Ref<Label> levelLabel, levelCompletedCoinsText, levelBonusCoinsText, totalCoinsText;
    Ref<SceneObject> levelBonusTransform;
    Ref<SceneObject> shopItemsContainer, dogItemsContainer;
    Ref<Image> dogImage;
    Ref<Button> okBtn;
    ProductsList* productsList = nullptr;
    Template unlockedItem;                                                 // an UnlockedShopItem
    float timeBetweenIncrements = 0.5f, timeIncrementCoinsText = 0.35f;    // in seconds
    int limitProducts = 1;

private:
    void PrepareUnlockedProducts(int levelCompleted);
    Routine CountCoins();

    int currentCoins = 0, levelCompletedCoins = 0, levelBonusCoins = 0, totalCoins = 0;
    std::vector<Ref<SceneObject>> itemObjectsToShowList;
    Ref<UnlockedDogPartyController> unlockedDogPartyController;
    RoutineHandle spawnCoins;
    Tween counting;
    bool isRevealed = false;
};

}    // namespace game
