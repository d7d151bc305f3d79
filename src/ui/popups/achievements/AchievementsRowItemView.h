#pragma once

#include "ui/popups/achievements/RequirementViews.h"

namespace game {

class GenericProductWithoutBackgroundAndNoContainerReceivedViewManager;

// One achievement: what it asks for, what it brings, and whether it is locked, can be claimed or was claimed. The view
// manager on its object shows the rewards.
class AchievementsRowItemView : public Component {
public:
    void Initialize(const SetupSchematics& achievement);    // which outlives the row
    void Collect();                                         // only the first call counts
    void RefreshButton();

    Event<const SetupSchematics&> OnCollect;

    RequirementByTypeList requirementList;
    Ref<SceneObject> container;    // of the requirements
    Ref<SceneObject> plus;         // the template of the sign between two of them; may be none
    Vector3 overrideScale{1, 1, 1};
    Ref<SceneObject> lockedButton, claimButton, claimed;
    Ref<GenericProductWithoutBackgroundAndNoContainerReceivedViewManager> showClaimedPrizesContainer;
    float hidePrizesTime = 3;    // seconds

    void OnEnable() override;

private:
    void ShowClaimedPrizes();

    const SetupSchematics* setupSchematics = nullptr;
    bool collected = false;
};

}    // namespace game
