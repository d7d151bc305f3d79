#include "MicroQuestStates.h"

#include "home/flow/HomeFSM.h"

namespace game {

void MicroQuestEventCheckState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void UpdateQuantitiesElementMicroQuestState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void RedeemMicroQuestPrizesState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void RedeemMicroQuestPrizesStateInBackground::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void ShowMicroQuestInfoRewardsState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

}    // namespace game
