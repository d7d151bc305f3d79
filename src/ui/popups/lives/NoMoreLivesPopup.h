#pragma once

#include "app/popups/BasePopup.h"
#include "data/Cost.h"

namespace engine {
class Label;
}

namespace game {

class UIPremiumCoinsController;

struct NoMoreLivesPopupData {
    int quantityLives = 0;
    Cost priceLives;
    bool discount = false;    // gems are on sale
    int livesRegenerationMinutes = 0;
    int elapsedLiveRegenerationSeconds = 0;
    int currentPremiumCoins = 0;
    bool isGameState = false;    // opened from a level, whose screen has no gem counter of its own
};

// Offers lives for gems, and counts down to the next one. When that has come it cancels itself.
class NoMoreLivesPopup : public BasePopup {
public:
    void SetupPopup(const NoMoreLivesPopupData& data);
    void Buy();

    Event<> OnBuy;    // once the popup has closed

    Ref<Label> buyLivesPriceLabel, buyLivesQuantityLabel, nextLiveTimeLabel;
    Ref<UIPremiumCoinsController> uiCoinsController;

    void OnEnable() override { StartCountdown(); }
    void OnBackKey() override { Cancel(); }

private:
    void StartCountdown();
    Routine CountDown();

    std::optional<DateTime> nextLife;    // none before the first set-up
    TimeSpan wholeWait;
    RoutineHandle countdown;
};

}    // namespace game
