#include "AchievementsRowItemView.h"

#include "app/popups/BasePopup.h"
#include "app/sound/ISoundEventListener.h"
#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {

void AchievementsRowItemView::Initialize(const SetupSchematics& achievement) {
    setupSchematics = &achievement;
    bool isFirst = true;
    for (auto requirement : achievement.requirementList) {
        if (!std::exchange(isFirst, false) && plus) Copy(*plus, container.Get()).LocalScale(overrideScale);
        auto* pattern = requirementList.GetRequirementView(requirement.requirementType);
        if (!pattern) continue;
        auto& icon = Copy(*pattern, container.Get());
        icon.Host().LocalScale(overrideScale);
        requirement.completed |= achievement.collected;    // whatever has been sold since
        icon.Initialize(requirement);
    }
    Host().Need<ProductReceivedViewManager>().Initialize(achievement.productReceivedList, true, achievement.collected);
    RefreshButton();
}

void AchievementsRowItemView::RefreshButton() {
    bool isClaimed = collected || setupSchematics->collected;
    claimed->Active(isClaimed);
    claimButton->Active(!isClaimed && setupSchematics->completed);
    lockedButton->Active(!isClaimed && !setupSchematics->completed);
}

void AchievementsRowItemView::OnEnable() {
    if (setupSchematics) RefreshButton();
}

void AchievementsRowItemView::Collect() {
    if (std::exchange(collected, true)) return;
    PostSound("UiGoalCheck");
    OnCollect.Raise(*setupSchematics);
    RefreshButton();
    ShowClaimedPrizes();
}

void AchievementsRowItemView::ShowClaimedPrizes() {
    Host().Need<ProductReceivedViewManager>().ShowClaimPrizeAnim();
    auto& prizes = *showClaimedPrizesContainer;
    auto& lane = prizes.Host();
    auto place = lane.Position();
    lane.Parent(&Host().FindAbove<BasePopup>()->Host());    // the list would cut off what rises above it
    lane.Position(place);
    lane.Active(true);
    prizes.UseBlueText(true);
    prizes.SetMultiplierStatus(true);
    prizes.Initialize(setupSchematics->productReceivedList, false, false);
    prizes.MoveContainer();
    CallLater(hidePrizesTime, [this] { showClaimedPrizesContainer->Host().Active(false); });
}

}    // namespace game
