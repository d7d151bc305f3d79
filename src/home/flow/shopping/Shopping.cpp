#include "Shopping.h"

#include "app/popups/PopUpManager.h"
#include "app/widgets/Shade.h"
#include "data/Bundle.h"
#include "home/flow/HomeFSM.h"
#include "ui/popups/information/RewardPopups.h"

namespace game {

void CloseUnlessLeaving(BasePopup* popup) {
    if (popup && popup->Host().IsActive() && !popup->Host().Need<UIManager>().IsClosing()) popup->Close();
}

void BaseBundleState::ConfirmBundle(BasePopup& takenIn, const Bundle& bundle, std::shared_ptr<AdoptedDog> dog,
                                    FSMState& afterwards) {
    listening = {};
    listening += takenIn.OnPopupClosed.Subscribe([this, &bundle, dog, &afterwards] {
        auto products = bundle.ProductReceivedList();    // but not a dog, whose arrival follows
        std::erase_if(products, [](auto& product) { return product.productReceivedType == ProductReceivedType::Dog; });
        auto& popup = PopUpManager::Instance()->Show<RewardClaimedPopup>(PopUpType::RewardClaimedPopup, false);
        popup.Initialize(products);
        WelcomeAfter(popup, dog, [this, &afterwards] { ChangeState(&afterwards); });
    });
    takenIn.Host().FindBelow<Shade>()->lingers = true;    // until the popup that shows what was bought
    takenIn.Close(nullptr);
}

void BaseBundleState::WelcomeAfter(BasePopup& popup, std::shared_ptr<AdoptedDog> dog,
                                   std::function<void()> afterwards) {
    listening = {};
    listening += popup.OnPopupClosed.Subscribe([this, dog, afterwards] {
        if (dog) HomeFsm().AddNewDog(dog, false, afterwards);
        else afterwards();
    });
}

}    // namespace game
