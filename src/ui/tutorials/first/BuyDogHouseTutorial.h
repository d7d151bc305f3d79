#pragma once

#include "ui/tutorials/frame/AbstractShopTutorial.h"
#include "ui/tutorials/frame/TutorialGuides.h"

namespace game {

// After the first level: the player buys a house for the dog, with coins that are made to suffice, and learns what
// happiness is for. If it is broken off after the purchase, it later goes on from there.
class BuyDogHouseTutorial : public AbstractShopTutorial {
public:
    bool CheckCondition() override;
    void Init() override;

    // ---- For its steps, in their order
    void BeforePressingShopButton();
    void ShowShop();    // shows its step once the shop is open
    void ShowProductInfo();
    void BuyProduct();           // shows its step once the house waits in the yard
    void ConfirmBuyProduct();    // the yard's states resume the tutorial once the house stands
    void AdmireHouse() { ShowStepAfterBuilderAction(1.2); }
    void ShowHappinessBarMask();
    void ShowHappinessHand();
    void PlayLevel();

    const ProductInfo *dogHouse = nullptr, *tireJump = nullptr;
    GridPosition gridPosition;
    Ref<TutorialStep> firstStepAfterPurchase;
    ArrowInfoInStep onShopButton, onDogHouse, onBuyButton, onAcceptButton, onHappinessBar, onInfoButton, onPlayButton;

private:
    void PrepareToBuy() const;
    void OnPopupReadyHandler();
    Routine PointAtAcceptButton();
    void CheckIfPossibleNextStep();
    void ShowHappinessInfo();
    void OnHappinessInfoPopupClosed();
    std::function<void()> GoOn();

    Connection awaited;    // what the present step waits for
};

}    // namespace game
