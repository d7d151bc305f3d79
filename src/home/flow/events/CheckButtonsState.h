#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class CheckButtonsState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

}    // namespace game
