#include "ShowRewardEndlessModePopup.h"

#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void ShowRewardEndlessModePopup::Init(const std::vector<ProductReceived>& rewards) {
    Initialize();
    chestShiningEffect->Active(false);
    tapToContinueGO->Active(false);
    auto& views = Host().Need<BasicProductPlusReceivedViewManager>();
    views.Initialize(rewards, true, false);
    views.container->Active(false);
}

void ShowRewardEndlessModePopup::OpenChestAnimation() {
    chestShiningEffect->Active(true);
    chestSkeletonGraphic->Play("Open");
}

void ShowRewardEndlessModePopup::OnChestOpened() {
    Host().Need<BasicProductPlusReceivedViewManager>().container->Active(true);
    tapToContinueGO->Active(true);
}

void ShowRewardEndlessModePopup::ScreenTapped() {
    if (!tapToContinueGO->IsActiveInScene()) return;
    tapToContinueGO->Active(false);
    OnScreenTapped.Raise();
}

}    // namespace game
