#include "NoMoreLivesPopup.h"

#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Label.h"
#include "ui/home/counters/UICoinsController.h"

namespace game {

void NoMoreLivesPopup::SetupPopup(const NoMoreLivesPopupData& data) {
    Initialize();
    buyLivesQuantityLabel->text = ToText(data.quantityLives);
    buyLivesPriceLabel->text = ToText(data.priceLives.hardCoins);
    wholeWait = TimeSpan::FromSeconds(data.livesRegenerationMinutes * 60);
    nextLife = The<Clock>().LocalNow() + wholeWait - TimeSpan::FromSeconds(data.elapsedLiveRegenerationSeconds);
    uiCoinsController->Host().Active(data.isGameState);
    if (data.isGameState) {
        uiCoinsController->Init();
        uiCoinsController->SetDiscountStatus(data.discount);
    }
    StartCountdown();
}

void NoMoreLivesPopup::Buy() {
    if (!OnBuy.Empty()) Close([this] { OnBuy.Raise(); });
}

void NoMoreLivesPopup::StartCountdown() {
    countdown.Stop();
    if (nextLife && Host().IsActiveInScene()) countdown = StartRoutine(CountDown());
}

// Counts by the device's clock, as the game may be in the background meanwhile. When that clock is set back, the wait
// for the life begins anew.
Routine NoMoreLivesPopup::CountDown() {
    for (;;) {
        auto now = The<Clock>().LocalNow();
        nextLife = std::min(*nextLife, now + wholeWait);
        int seconds = std::max(static_cast<int>(nextLife->WholeSeconds() - now.WholeSeconds()), 0);
        auto time = Format("{0,2:D2}:{1,2:D2}", seconds / 60, seconds % 60);
        nextLiveTimeLabel->text = Format(Translate("NextLiveInKeyId"), time);
        if (seconds == 0) break;
        co_await NextFrame{};
    }
    co_await NextFrame{};    // the popup may only just be opening
    if (!uIManager->IsClosing()) Cancel();
}

}    // namespace game
