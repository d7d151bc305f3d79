#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

// Sees to the buttons of the season pass, the road map and the tournament, one after the other.
class CheckButtonsState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

}    // namespace game
