#include "Shopping.h"

#include "app/popups/PopUpManager.h"
#include "data/Bundle.h"
#include "home/flow/HomeFSM.h"
#include "ui/popups/information/RewardPopups.h"

namespace game {

void CloseUnlessLeaving(BasePopup* popup) {
    if (popup && popup->Host().IsActive() && !popup->Host().Need<UIManager>().IsClosing()) popup->Close();
}

void BaseBundleState::ConfirmBundle(BasePopup& takenIn, const Bundle& bundle, std::shared_ptr<AdoptedDog> dog,
                                    FSMState& afterwards) {
    auto goOn = [this, dog, &afterwards] {
        if (dog) HomeFsm().AddNewDog(dog, false, [this, &afterwards] { fsm->ChangeState(&afterwards); });
        else ChangeState(&afterwards);
    };
    listening = {};
    listening += takenIn.OnPopupClosed.Subscribe([this, &bundle, goOn] {
        auto products = bundle.ProductReceivedList();    // a dog shows itself
        std::erase_if(products, [](auto& product) { return product.productReceivedType == ProductReceivedType::Dog; });
        auto& popup = PopUpManager::Instance()->Show<RewardClaimedPopup>(PopUpType::RewardClaimedPopup, false);
        popup.Initialize(products);
        listening += popup.OnPopupClosed.Subscribe(goOn);
    });
    takenIn.Close(nullptr);
}

}    // namespace game
