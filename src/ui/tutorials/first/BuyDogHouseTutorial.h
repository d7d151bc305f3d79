#pragma once

#include "ui/tutorials/frame/AbstractShopTutorial.h"
#include "ui/tutorials/frame/TutorialGuides.h"

namespace game {

// After the first level: the player buys a house for the dog, with coins that are made to suffice, and learns what happiness
// is for. Broken off after the purchase, it begins again behind it.
class BuyDogHouseTutorial : public AbstractShopTutorial {
public:
    bool CheckCondition() override;
    void Init() override;

    // ---- For its steps, in their order
    void BeforePressingShopButton();
    void ShowShop();    // and its step, when the shop stands
    void ShowProductInfo();
    void BuyProduct();           // and shows its step, when the house waits in the yard
    void ConfirmBuyProduct();    // the yard's states go on from here, once the house stands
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
