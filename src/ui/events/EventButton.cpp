#include "EventButton.h"

#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"

namespace game {

void EventButton::ShowExclamation(int quantity) {
    btnAlert->Active(quantity > 0);
    if (quantity > 0) alertQuantity->text = ToText(quantity);
}

void EventButton::SetAnimatorStatus(bool isEnabled) { animator->Enabled(isEnabled); }

}    // namespace game
