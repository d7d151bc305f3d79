#include "BoosterButton.h"

#include "app/events/GameEvents.h"
#include "app/util/WaglyDogUtils.h"
#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace game {

void BoosterButton::Init(int quantity, bool isBoosterLocked, const Sprite* icon) {
    locked = isBoosterLocked;
    quantityLabel->text = ToText(quantity);
    for (auto& image : boosterImagesList) image->sprite = icon;
    infiniteButton->AddListener(*this, &BoosterButton::MakeBoosterInfinite);
    infiniteButton->Host().Active(false);
    timer->Host().Active(false);
    SetInfiniteStatus(false);
    RefreshAnimator();
}

void BoosterButton::SwapSelectedStatus() {
    Selected = !Selected;
    selectedImage->Host().Active(Selected);
    auto& sound = The<PostSoundEvent>();
    sound.soundName = Selected ? "UiSelectBooster" : "UiUnselectBooster";
    sound.Fire();
}

void BoosterButton::RefreshAnimator() {
    animator->SetBool("selected", Selected);
    animator->SetBool("locked", locked);
    animator->SetBool("infinite", isInfinite);
}

// ---- Unlimited use

void BoosterButton::SetInfiniteStatus(bool status) {
    isInfinite = status;
    button->RemoveAllListeners();
    if (!isInfinite) AddSubscription();
    button->interactable = !isInfinite;
    infinite->Active(isInfinite);
    RefreshAnimator();
}

void BoosterButton::SetInfiniteTime(DateTime end) {
    infiniteEnd = {end.WholeSeconds() * TimeSpan::ticksPerSecond};    // counts in step with all other countdowns
    timer->Host().Active(true);
    StartCountdown();
}

void BoosterButton::StartCountdown() {
    countdown.Stop();
    if (isInfinite) countdown = StartRoutine(CountDown());
}

Routine BoosterButton::CountDown() {
    TimeSpan remaining;
    do {
        remaining = std::max(infiniteEnd - The<Clock>().LocalNow(), TimeSpan());
        timer->text = WaglyDogUtils::RemainingTimeText(remaining);
        co_await NextFrame{};
    } while (remaining.ticks > 0 && countTimer);
    SetInfiniteStatus(false);
    timer->Host().Active(false);
}

// ---- Appearing and disappearing

void BoosterButton::OnEnable() {
    RefreshAnimator();
    StartCountdown();
}

void BoosterButton::OnDisable() {
    OnClick.Clear();
    button->RemoveListener(*this, &BoosterButton::Click);
    infiniteButton->RemoveListener(*this, &BoosterButton::MakeBoosterInfinite);
}

}    // namespace game
