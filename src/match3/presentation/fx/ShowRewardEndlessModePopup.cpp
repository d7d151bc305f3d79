#include "ShowRewardEndlessModePopup.h"

#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void ShowRewardEndlessModePopup::Init(const std::vector<ProductReceived>& rewards) {
    Initialize();
    chestShiningEffect->Active(false);
    tapToContinueGO->Active(false);
    Host().Need<BasicProductPlusReceivedViewManager>().Initialize(rewards, true, false);
}

void ShowRewardEndlessModePopup::OpenChestAnimation() {
    chestShiningEffect->Active(true);
    chestSkeletonGraphic->Play("Open");
}

void ShowRewardEndlessModePopup::ScreenTapped() {
    if (!tapToContinueGO->IsActiveInScene()) return;
    tapToContinueGO->Active(false);
    OnScreenTapped.Raise();
}

}    // namespace game
