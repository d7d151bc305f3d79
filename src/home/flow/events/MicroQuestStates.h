#pragma once

#include "home/flow/states/BaseHomeState.h"

// The micro-quest in the yard. After a won level its bar counts up; each time that it is full a prize is granted and it
// begins again. At the end one popup shows all those prizes.
namespace game {

// Begins the quest whose time it is, and shows its bar as it was before the last level.
class MicroQuestEventCheckState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

class BaseMicroQuestPrizesState : public BaseHomeState {
public:
    bool CutShort() override;    // the prizes' popup comes at once

protected:
    static bool GrantNextPrize();
    // Once the bar has shown everything: shows the prizes and lets them fly, and with them what ended events have
    // granted, unless the daily reward has shown that already. Then the queue goes on.
    void CheckIfSHowRewardPopup();
};

// Lets the bar count what the last level added, as far as its target.
class UpdateQuantitiesElementMicroQuestState : public BaseMicroQuestPrizesState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void CountUp();
};

// Grants the prize of a full bar, and lets the bar count on.
class RedeemMicroQuestPrizesState : public BaseMicroQuestPrizesState {
public:
    void Enter(const Parameters& parameters) override;
};

// Grants, without a show, the prizes that the bar never came to: the game was closed, or the quest is over.
class RedeemMicroQuestPrizesStateInBackground : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
    bool IsDue() const;    // while the player browses
};

class ShowMicroQuestInfoRewardsState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

}    // namespace game
