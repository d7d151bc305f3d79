#include "TutorialStep.h"

#include "engine/base/Translations.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

void TutorialStep::OnCreate() {
    if (isFirstStep && panel) panel->Active(false);
    if (tutorialText) tutorialText->text = Translate(tutorialText->text);
}

void TutorialStep::Show(Call onShown) {
    if (isHiddenByCode || Host().IsActive()) return;
    Host().Active(true);
    showing = StartRoutine(ShowRoutine(std::move(onShown)));
}

Routine TutorialStep::ShowRoutine(Call onShown) {
    if (showDelay > 0) {
        DisableButtons();
        co_await Seconds{showDelay};
        EnableButtons();
    }
    co_await Seconds{waitDelayBeforeShow};
    if (panel) panel->Active(true);
    for (auto& call : std::vector(actionOnShown)) call();
    if (auto* animator = Host().Find<Animator>()) animator->SetTrigger(isFirstStep ? "FirstAppear" : "Show");
    if (onShown) onShown();
}

void TutorialStep::Hide(Call onHidden, bool disableButtons) {
    isHiddenByCode = true;
    showing.Stop();
    if (disableButtons) DisableButtons();
    for (auto& call : std::vector(actionOnHide)) call();
    onCompleteDelegate = std::move(onHidden);
    auto* animator = Host().Find<Animator>();
    if (animator && Host().IsActiveInScene()) animator->SetTrigger(lastSeriesStep ? "LastStep" : "Out");
    else OutAnimationEnds();
}

void TutorialStep::OutAnimationEnds() {
    Host().Active(false);
    if (auto call = std::exchange(onCompleteDelegate, nullptr)) call();
}

void TutorialStep::AllowButtons(bool allowed) {
    for (auto* button : Host().FindAllBelow<Button>(Include::All)) button->interactable = allowed;
}

}    // namespace game
