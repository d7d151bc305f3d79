#include "EndlessModeLevelInfoPopup.h"

#include "app/services/ServiceLocator.h"
#include "engine/ui/Button.h"
#include "match3/presentation/hud/EndlessModeRewardProgressionView.h"
#include "services/levels/EndlessModeManagerService.h"
#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void EndlessModeLevelInfoPopup::SetUpPopup(const BaseLevelInfoPopupData& data) {
    BaseLevelInfoPopup::SetUpPopup(data);
    HidePrizes();
    auto& service = Service<EndlessModeManagerService>();
    auto* reward = service.GetCurrentReward();
    endlessModeRewardProgressionView->Host().Active(reward != nullptr);
    chestButton->Host().Active(reward != nullptr);
    if (!reward) return;
    currentRewards = *reward;
    endlessModeRewardProgressionView->Init(service);
    chestButton->AddListener(*this, &EndlessModeLevelInfoPopup::OnTapHandler);
}

void EndlessModeLevelInfoPopup::InitializeProgressBar(int levelsCompleted) {
    endlessModeRewardProgressionView->InitializeProgressBar(levelsCompleted);
}

void EndlessModeLevelInfoPopup::OnTapHandler() {
    HidePrizes();
    auto& container = currentRewards.size() > 2 ? *bigPrizeContainer : *smallPrizeContainer;
    container.Host().Active(true);
    container.UseBlueText(true);
    container.SetMultiplierStatus(true);
    container.Initialize(currentRewards, true, false);
    hiding = CallLater(hidePrizesTime, [this] { HidePrizes(); });
}

void EndlessModeLevelInfoPopup::HidePrizes() {
    hiding.Stop();
    bigPrizeContainer->Host().Active(false);
    smallPrizeContainer->Host().Active(false);
}

}    // namespace game
