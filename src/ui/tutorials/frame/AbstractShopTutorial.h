#pragma once

#include "data/GridPosition.h"
#include "ui/tutorials/frame/AbstractTutorial.h"

namespace game {

class ContextualMenuBuyController;
class HomeFSM;
struct ProductInfo;

// A tutorial that leads through a purchase, from which there is no way back while it runs.
class AbstractShopTutorial : public AbstractTutorial {
public:
    void Init() override;
    void OnDestroy() override;

protected:
    void StartBuyingProduct(const ProductInfo& product, GridPosition cell);
    void DisableCancelButton();    // of the product's popup, which is open
    void DisableOtherBuyMenuButtons();
    void EnableOtherBuyMenuButtons();

    // Shows the current step when the dogs are done with what was built, after mostSeconds, or at a tap.
    void ShowStepAfterBuilderAction(double mostSeconds);

    Ref<HomeFSM> homeFSM;
    Ref<game::ContextualMenuBuyController> ContextualMenuBuyController;

private:
    Routine BuyTimeout(double seconds);
    void SkipTutorial() { OnNewBuilderActionCompleteHandler(); }    // ends only the waiting, not the tutorial
    void OnNewBuilderActionCompleteHandler();

    Ref<Button> cancelBtn;
    Connections builderAction;
    RoutineHandle buyTimeout;
};

}    // namespace game
