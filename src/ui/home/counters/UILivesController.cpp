#include "UILivesController.h"

#include "app/services/ServiceLocator.h"
#include "app/services/TimeManagerService.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "services/economy/LivesManagerService.h"

namespace game {

void UILivesController::Init(int livesRegenerationMinutes) {
    if (!regenerationMinutes) regenerationMinutes = livesRegenerationMinutes;
}

void UILivesController::StartRefreshCoroutine(LivesData data) {
    if (!Host().IsActiveInScene()) return;
    countdown.Stop();
    countdown = StartRoutine(Refresh(data));
}

Routine UILivesController::Refresh(LivesData data) {
    auto begun = Service<TimeManagerService>().Now() - TimeSpan::FromSeconds(data.elapsedLiveRegenerationSeconds);
    for (;;) {
        auto now = Service<TimeManagerService>().Now();
        begun = std::min(begun, now);    // when the clock is set back, the life begins anew
        data.elapsedLiveRegenerationSeconds = static_cast<int>(now.WholeSeconds() - begun.WholeSeconds());
        // Nobody announces the end of unlimited lives. After it, the player has all of the ordinary ones.
        if (data.infiniteLivesActivated && now > data.infiniteLivesEndDate)
            data = {.isLiveCountMaximum = true, .lives = Service<LivesManagerService>().MaxRechargeableLives()};

        quantityText->text = ToText(data.lives);
        quantityText->Host().Active(!data.infiniteLivesActivated);
        infiniteSymbol->Active(data.infiniteLivesActivated);
        labelText->text = LabelFor(data, now);
        button->interactable = !data.infiniteLivesActivated && !data.isLiveCountMaximum && data.lives == 0;
        buttonImg->Active(button->interactable);
        co_await NextFrame{};
    }
}

std::string UILivesController::LabelFor(const LivesData& data, DateTime now) const {
    if (data.infiniteLivesActivated) {
        TimeSpan left = data.infiniteLivesEndDate - now;
        return (left.Days() > 0 ? Format("{0:D2}d ", left.Days()) : "") +
               Format("{0,2:D2}h {1,2:D2}m", left.Hours(), left.Minutes());
    }
    if (data.isLiveCountMaximum) return Translate("FullLivesButtonKeyId");
    int seconds = std::max(regenerationMinutes.value_or(0) * 60 - data.elapsedLiveRegenerationSeconds, 0);
    return Format("{0,2:D2}:{1,2:D2}", seconds / 60, seconds % 60);
}

}    // namespace game
