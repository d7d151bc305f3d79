#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class BuilderController;
class BuilderElement;
class BuilderInputController;

// For the states that change what stands in the yard: the dogs and the home screen make way for the grids.
class BaseBuilderState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

protected:
    BuilderController& Builder() const;
    BuilderInputController& Input() const;

    void Follow(BuilderElement& element, std::function<void()> onComplete = {}) const;    // with the camera

    // Lets the dogs get used to a changed yard. Once they know their new ways, the nearest goes to look at the element.
    void SettleYard(BuilderElement* toVisit, bool isNew) const;
};

}    // namespace game
