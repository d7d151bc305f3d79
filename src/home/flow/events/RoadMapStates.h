#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class RoadMapCheckState : public BaseHomeState {
public:
    enum class Params { ComeFromBrowsing };

    void Enter(const Parameters* parameters) override;
    bool IsDue() const;    // whether the check of the buttons has to come by here
};

class ShowRoadMapState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

}    // namespace game
