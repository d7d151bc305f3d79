#pragma once

#include "app/popups/BasePopup.h"
#include "data/ProductReceived.h"

namespace game {

// Opens the chest of the endless mode. Once it is open the player may tap on, and the opener closes the popup.
class ShowRewardEndlessModePopup : public BasePopup {
public:
    void Init(const std::vector<ProductReceived>& rewards);
    void OpenChestAnimation();    // once the popup is shown
    void OnChestOpened();         // called by the chest's animation
    void ScreenTapped();

    Event<> OnScreenTapped;

    Ref<Animator> chestSkeletonGraphic;
    Ref<SceneObject> chestShiningEffect, tapToContinueGO;
};

}    // namespace game
