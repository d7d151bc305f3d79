#pragma once

#include "home/flow/states/BaseHomeState.h"

#include <memory>

namespace game {

class BasePopup;
struct AdoptedDog;
struct Bundle;

void CloseUnlessLeaving(BasePopup* popup);    // which may be null, closed, or closing already

// For the states in which the player takes a bundle.
class BaseBundleState : public BaseHomeState {
protected:
    // Closes the popup in which it was taken, shows what it held, lets its dog in if it had one, and goes on.
    void ConfirmBundle(BasePopup& takenIn, const Bundle& bundle, std::shared_ptr<AdoptedDog> dog, FSMState& afterwards);
};

}    // namespace game
