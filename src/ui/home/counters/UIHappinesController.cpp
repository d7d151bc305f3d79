#include "UIHappinesController.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/elements/BuilderElement.h"
#include "home/dogs/yard/DogsController.h"
#include "services/economy/HappinessManagerService.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static constexpr double secondsToReadPoints = 1;

// At the last level of happiness nothing more is required, and the bar is full.
static float HappinessRatio() {
    int required = Service<HappinessManagerService>().GetHappinessRequiredForNextLevel();
    if (required <= 0) return 1;
    return static_cast<float>(Service<SavegameManagerService>().HappinessInLevel()) / static_cast<float>(required);
}

void UIHappinessTrail::TravelTo(Vector3 from, Vector3 to, std::function<void()> onArrival) {
    Host().Position(Host().FindAbove<Canvas>()->Root()->FromScreen(viewPortCamera->ScreenPoint(from)));
    Host().Need<Animator>().SetInt("direction", Host().Position().x > to.x ? 1 : -1);
    Move(Host(), to, timeTravel).Ease(easeType).OnComplete([this, onArrival = std::move(onArrival)] {
        onArrival();
        PostSound("UiDogHappyCount");
        Host().Destroy();
    });
}

// ---- The bar

void UIHappinesController::Initialize() {
    if (initialized || !FindService<SavegameManagerService>() || !FindService<HappinessManagerService>()) return;
    initialized = canUpdate = true;
    animator = Host().Find<Animator>();
    originalPosition = Host().LocalPosition();
    ShowAtOnce();
}

void UIHappinesController::ShowAtOnce() {
    UpdatePreviousHappiness();
    previousLevel = Service<SavegameManagerService>().HappinessLevel();
    levelText->text = ToText(previousLevel);
    fillImage->fillAmount = HappinessRatio();
}

void UIHappinesController::UpdatePreviousHappiness() {
    previousTotalHappiness = Service<SavegameManagerService>().TotalHappiness();
}

void UIHappinesController::HappinessQuantityChanged(const HappinessQuantityChangedEvent& event) {
    UpdateProgressBar(event.source);
}

void UIHappinesController::UpdateProgressBar(HappinessSource source) {
    if (canUpdate) StartRoutine(Update(std::move(source)));
}

Routine UIHappinesController::Update(HappinessSource source) {
    auto& progress = Service<SavegameManagerService>();
    if (++runningUpdates == 1) OnUpdating.Raise(true);
    animator->SetBool("TierUp", false);
    int difference = progress.TotalHappiness() - previousTotalHappiness;
    if (auto* object = ObjectOf(source)) co_await SendHearts(object);

    PostSound("UiHappinessBar");
    bool levelsUp = previousLevel < progress.HappinessLevel() && !happinessLevelUpBarAnimInProgress;
    pointsText->text = levelsUp || progress.MaxLevelWon() <= 0 ? "" : (difference > 0 ? "+" : "") + ToText(difference);
    animator->SetTrigger("LevelUp");

    // While one update raises the level, the others leave the bar to it: it ends at whatever the savegame holds by
    // then.
    if (!happinessLevelUpBarAnimInProgress) {
        while (previousLevel < progress.HappinessLevel()) co_await RaiseLevel();
        previousLevel = progress.HappinessLevel();
        levelText->text = ToText(previousLevel);
        co_await FillTo(HappinessRatio());
        UpdatePreviousHappiness();
    }
    if (!pointsText->text.empty()) co_await Seconds{secondsToReadPoints};
    if (--runningUpdates == 0) OnUpdating.Raise(false);
}

Routine UIHappinesController::RaiseLevel() {
    happinessLevelUpBarAnimInProgress = true;
    co_await FillTo(1);
    PostSound("UiHappinessLevel");
    animator->SetBool("TierUp", true);
    previousLevel = Service<SavegameManagerService>().HappinessLevel();
    levelText->text = ToText(previousLevel);
    co_await Seconds{waitTimeLevelUp};
    fillImage->fillAmount = 0;
    happinessLevelUpBarAnimInProgress = false;
}

Routine UIHappinesController::FillTo(float amount) {
    filling.Kill();
    Tween own = filling =
        Change(fillImage->fillAmount, amount, barAnimTime, [this](float part) { fillImage->fillAmount = part; })
            .Ease(barIncrementEase)
            .Target(*this);
    while (own.IsRunning()) co_await NextFrame{};
}

// ---- Hearts

SceneObject* UIHappinesController::ObjectOf(const HappinessSource& source) const {
    if (auto* dog = std::get_if<std::shared_ptr<AdoptedDog>>(&source); dog && *dog)
        return dogsController->GetDog(**dog);
    auto* product = std::get_if<std::shared_ptr<ProductBrought>>(&source);
    auto* element = product && *product ? builderController->GetBuilderElement(**product) : nullptr;
    return element ? &element->Host() : nullptr;
}

Routine UIHappinesController::SendHearts(Ref<SceneObject> from) {
    for (int i = 0; i < numHappinessElementsSpawned; ++i) {
        co_await Seconds{spawnHappinessDelay};
        if (!from) break;
        if (i == 0) PostSound("UiDogHappy");
        auto& one = Copy(*heart, spawnContainer.Get());
        one.Host().Active(true);
        one.TravelTo(from->Position(), happinessItemsDst->Position(), [animator = animator] {
            if (animator) animator->SetTrigger("Happiness");
        });
    }
    co_await Seconds{heart->timeTravel};
}

// ---- Showing and hiding the bar

void UIHappinesController::Show() {
    if (std::exchange(isHidden, false)) SlideTo(originalPosition);
}

void UIHappinesController::Hide() {
    isHidden = true;
    SlideTo(positionToMoveToHide);
}

void UIHappinesController::SlideTo(Vector3 position) {
    sliding.Kill();
    sliding = MoveLocal(Host(), position, timeToMoveWhenHideShow).Ease(Ease::InOutBack);
}

}    // namespace game
