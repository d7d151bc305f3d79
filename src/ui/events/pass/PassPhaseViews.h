#pragma once

#include "ui/events/pass/PassRewardViews.h"

namespace engine {
class Sprite;
}

// The columns of the season pass's strip: the pass's reward above the track, the free one below.
namespace game {

struct WaglyPassLiveOpPhaseData;

class WaglyPassLiveOpPhaseView : public Component {
public:
    virtual void Init(int currentPhase, bool passActivated, const WaglyPassLiveOpPhaseData& phase, bool freeClaimed,
                      bool passClaimed, const Dog* exclusiveDog);
    virtual void RefreshPassActivated() = 0;    // only for a phase that has been reached
    void ClaimFreeReward() { OnClaimFreeReward.Raise(phaseNumber); }
    void ClaimPassReward() { OnClaimPassReward.Raise(phaseNumber); }

    int PhaseNumber() const { return phaseNumber; }
    bool PhaseReached() const { return phaseReached; }

    Event<int> OnClaimFreeReward, OnClaimPassReward;

    Ref<Image> background, phaseCircle;
    const Sprite *darkBG = nullptr, *lightBG = nullptr, *reachedCircle = nullptr;
    Ref<WaglyPassLiveOpFreeRewardView> freeRewardView;

private:
    int phaseNumber = 0;
    bool phaseReached = false;
};

class WaglyPassLiveOpFirstPhaseView : public WaglyPassLiveOpPhaseView {
public:
    void Init(int currentPhase, bool passActivated, const WaglyPassLiveOpPhaseData& phase, bool freeClaimed,
              bool passClaimed, const Dog* exclusiveDog) override;
    void RefreshPassActivated() override { passRewardView->AutoClaimReward(); }

    Ref<WaglyPassLiveOpSuperPackFirstPhaseRewardView> passRewardView;
};

class WaglyPassLiveOpAboveFirstPhaseView : public WaglyPassLiveOpPhaseView {
public:
    void Init(int currentPhase, bool passActivated, const WaglyPassLiveOpPhaseData& phase, bool freeClaimed,
              bool passClaimed, const Dog* exclusiveDog) override;
    void RefreshPassActivated() override { passRewardView->RewardCanBeClaimed(); }

    Ref<Label> phaseNumberText;
    Ref<WaglyPassLiveOpPremiumRewardView> passRewardView;
};

}    // namespace game
