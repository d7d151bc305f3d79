#include "PartyBehaviours.h"

namespace game {

void LevelCompleteMachineStateBehavior::OnStateUpdate(Animator&, const StateInfo& state) {
    if (state.time >= 0.99f) CheckComplete();
}

void LevelCompleteMachineStateBehavior::CheckComplete() {
    if (!std::exchange(isComplete, true)) Tell();
}

void UnlockedDogPartyCompleteStateBehavior::Tell() {
    auto told = std::exchange(calls, {});
    OnComplete.Raise();
}

}    // namespace game
