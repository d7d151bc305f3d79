#include "AchievementsButtonView.h"

#include "app/events/GameEvents.h"
#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"

namespace game {

void AchievementsButtonView::SetAlertQuantity(int quantity) {
    btnAlert->Active(quantity > 0);
    if (quantity > 0) alertQuantity->text = ToText(quantity);
}

void AchievementsButtonView::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

void UISetupSchematicsController::Init() {
    presses = achievementsButtonView->OnButtonAchievementsPressed.Subscribe([this] { ShowAchievementsPopup(); });
}

void UISetupSchematicsController::SetStatusSchematicsButton(const SetAchievementsButtonVisibilityEvent& event) {
    achievementsButtonView->SetButtonStatus(event.showButton);
    ChangeBtnAlert(event.alertQuantity);
}

void UISetupSchematicsController::ItemCollectedEvent(const ItemUpdatedEvent& event) {
    ChangeBtnAlert(event.numberOfCompleteAchievements);
}

}    // namespace game
