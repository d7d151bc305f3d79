#include "AbstractShopTutorial.h"

#include "app/popups/PopUpManager.h"
#include "app/tutorials/TutorialEventDispatcher.h"
#include "engine/ui/Button.h"
#include "home/dogs/yard/DogsController.h"
#include "home/flow/HomeFSM.h"
#include "ui/home/menus/ContextualMenus.h"

namespace game {

void AbstractShopTutorial::Init() {
    AbstractTutorial::Init();
    homeFSM = The<Scenes>().FindFirst<HomeFSM>();
    ContextualMenuBuyController = homeFSM->contextualMenuBuyController;
}

void AbstractShopTutorial::OnDestroy() {
    AbstractTutorial::OnDestroy();
    if (cancelBtn) cancelBtn->interactable = true;
    EnableOtherBuyMenuButtons();
}

void AbstractShopTutorial::StartBuyingProduct(const ProductInfo& product, GridPosition cell) {
    RestoreInputControllers();
    tutorialEvents->StartBuyingProduct(product, cell);
}

void AbstractShopTutorial::ShowStepAfterBuilderAction(double mostSeconds) {
    builderAction += homeFSM->dogsController->OnNewBuilderActionComplete.Subscribe(
        [this](SceneObject*) { OnNewBuilderActionCompleteHandler(); });
    builderAction += raycastBlokerButton->AddListener([this] { SkipTutorial(); });
    buyTimeout = StartRoutine(BuyTimeout(mostSeconds));
}

Routine AbstractShopTutorial::BuyTimeout(double seconds) {
    co_await Seconds{seconds};
    OnNewBuilderActionCompleteHandler();
}

void AbstractShopTutorial::OnNewBuilderActionCompleteHandler() {
    builderAction = {};
    buyTimeout.Stop();
    CheckCurrentStep();
}

void AbstractShopTutorial::DisableCancelButton() {
    auto& popup = *PopUpManager::Instance()->GetPopup<BasePopup>(PopUpType::ProductInfoPopup);
    cancelBtn = &popup.Host().FindChild("close")->Need<Button>();
    cancelBtn->interactable = false;
}

void AbstractShopTutorial::DisableOtherBuyMenuButtons() { ContextualMenuBuyController->SetCancelButtonStatus(false); }

void AbstractShopTutorial::EnableOtherBuyMenuButtons() {
    if (ContextualMenuBuyController && ContextualMenuBuyController->cancelBtn)
        ContextualMenuBuyController->SetCancelButtonStatus(true);
}

}    // namespace game
