#include "TournamentStates.h"

#include "home/flow/HomeFSM.h"

namespace game {

void LoadTournamentDataState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void CheckStatusOnlineModeLeaderboardCountdownState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    Next();
}

void CheckNewStateAfterLeaderboardState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void ShowJoinTournamentPopupState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void ShowStartingDududodizuVivoPopupState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void ShowLeaderboardState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void HomeFSM::ShowMulticolorInfoPopup() { ChangeToShowJoinToTournamentState(); }

void HomeFSM::GoToCheckNewStateAfterLeaderboardState(bool countdownEnded) {
    ChangeState(&checkNewStateAfterLeaderboardState,
                Parameters{{CheckNewStateAfterLeaderboardState::Params::CountdownEnded, countdownEnded}});
}

}    // namespace game
