#include "PassPhaseViews.h"

#include "data/SeasonPass.h"
#include "engine/base/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void WaglyPassLiveOpPhaseView::Init(int currentPhase, bool, const WaglyPassLiveOpPhaseData& phase, bool freeClaimed,
                                    bool, const Dog*) {
    phaseNumber = phase.phaseNumber;
    phaseReached = currentPhase >= phaseNumber;
    background->sprite = phaseNumber % 2 == 0 ? darkBG : lightBG;
    if (phaseReached) phaseCircle->sprite = reachedCircle;
    freeRewardView->Init(phase.freeReward, !phaseReached, freeClaimed);
    Keep(freeRewardView->OnClaimReward.Subscribe(this, &WaglyPassLiveOpPhaseView::ClaimFreeReward));
}

void WaglyPassLiveOpFirstPhaseView::Init(int currentPhase, bool passActivated, const WaglyPassLiveOpPhaseData& phase,
                                         bool freeClaimed, bool passClaimed, const Dog* exclusiveDog) {
    WaglyPassLiveOpPhaseView::Init(currentPhase, passActivated, phase, freeClaimed, passClaimed, exclusiveDog);
    passRewardView->Init(phase.passReward, !(passActivated && PhaseReached()), passActivated);
}

void WaglyPassLiveOpAboveFirstPhaseView::Init(int currentPhase, bool passActivated,
                                              const WaglyPassLiveOpPhaseData& phase, bool freeClaimed, bool passClaimed,
                                              const Dog* exclusiveDog) {
    WaglyPassLiveOpPhaseView::Init(currentPhase, passActivated, phase, freeClaimed, passClaimed, exclusiveDog);
    passRewardView->SetDog(exclusiveDog);
    passRewardView->Init(phase.passReward, !(passActivated && PhaseReached()), passClaimed);
    Keep(passRewardView->OnClaimReward.Subscribe([this] { ClaimPassReward(); }));
    phaseNumberText->text = ToText(PhaseNumber());
}

}    // namespace game
