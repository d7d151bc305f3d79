#pragma once

#include "data/ProductReceived.h"
#include "ui/popups/levelinfo/LevelInfoPopup.h"

#include <vector>

namespace engine {
class Button;
}

namespace game {

class EndlessModeRewardProgressionView;
class GenericProductWithoutBackgroundAndChangingColourReceivedViewManager;

// Before a level of the endless mode, with the way to its next reward and a chest that tells what is in it.
class EndlessModeLevelInfoPopup : public BaseLevelInfoPopup {
public:
    using PrizeContainer = GenericProductWithoutBackgroundAndChangingColourReceivedViewManager;

    void SetUpPopup(const BaseLevelInfoPopupData& data);
    void InitializeProgressBar(int levelsCompleted);    // after SetUpPopup

    Ref<EndlessModeRewardProgressionView> endlessModeRewardProgressionView;
    Ref<Button> chestButton;    // hidden with the bar when no reward is left
    Ref<PrizeContainer> bigPrizeContainer, smallPrizeContainer;
    float hidePrizesTime = 2;    // in seconds

    float sizeOfEndlessModeWcImages = 80;    // of the goal's items

private:
    void OnTapHandler();
    void HidePrizes();

    std::vector<ProductReceived> currentRewards;
    RoutineHandle hiding;
};

}    // namespace game
