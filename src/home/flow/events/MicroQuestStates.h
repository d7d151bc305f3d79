#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class MicroQuestEventCheckState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class UpdateQuantitiesElementMicroQuestState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class RedeemMicroQuestPrizesState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class RedeemMicroQuestPrizesStateInBackground : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class ShowMicroQuestInfoRewardsState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

}    // namespace game
