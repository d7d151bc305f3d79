#pragma once

#include "home/flow/states/BaseHomeState.h"

#include <memory>

namespace game {

class BasePopup;
struct AdoptedDog;
struct Bundle;

void CloseUnlessLeaving(BasePopup* popup);    // which may be null, closed, or closing already

// For the states in which the player takes a bundle, or whatever else may hold a dog.
class BaseBundleState : public BaseHomeState {
protected:
    // Closes the popup in which the bundle was taken, shows what it held, lets its dog in if it had one, and goes on.
    void ConfirmBundle(BasePopup& takenIn, const Bundle& bundle, std::shared_ptr<AdoptedDog> dog, FSMState& afterwards);
    // Waits for the popup to close, lets the dog in, if there is one, and goes on.
    void WelcomeAfter(BasePopup& popup, std::shared_ptr<AdoptedDog> dog, std::function<void()> afterwards);
};

}    // namespace game
