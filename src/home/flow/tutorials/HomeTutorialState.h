#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class HomeTutorialState : public BaseHomeState {
public:
    enum class Params { ForcedTutorialToStart };

    void Enter(const Parameters* parameters) override;
};

}    // namespace game
