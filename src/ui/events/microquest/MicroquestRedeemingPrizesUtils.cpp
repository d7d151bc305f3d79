#include "MicroquestRedeemingPrizesUtils.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "liveops/microquest/MicroQuestEventService.h"
#include "services/session/GameSessionData.h"
#include "ui/popups/information/RewardPopups.h"

namespace game {

void MicroquestRedeemingPrizesUtils::CheckIfSHowRewardPopup() {
    Service<MicroQuestEventService>().ResetRetrievedAmounts();
    auto& prizes = GameSessionData::Find()->prizesToShowInRewardPopup;
    if (prizes.empty()) return std::exchange(OnEndingWithoutShowingRewardsPopup, nullptr)();
    auto& popup = PopUpManager::Instance()->PreloadPopUp<RewardClaimedPopup>(PopUpType::RewardClaimedPopup);
    popup.Initialize(prizes);
    closing = popup.OnPopupClosed.Subscribe([this] { GoToShowRewardsTrailsState(); });
    PopUpManager::Instance()->Show(PopUpType::RewardClaimedPopup, false);
}

void MicroquestRedeemingPrizesUtils::GoToShowRewardsTrailsState() {
    closing.Disconnect();
    std::exchange(OnEndingWAfterShowingRewardsPopup, nullptr)();
}

}    // namespace game
