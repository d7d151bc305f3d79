#include "TournamentParticipation.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "services/save/SavegameManagerService.h"
#include "services/tournament/CycleOnlineModeTimerService.h"
#include "services/tournament/OnlineModeUtils.h"

namespace game {

static SavegameManagerService& SavedProgress() { return Service<SavegameManagerService>(); }

// ---- What the game learns about the tournament

void TournamentParticipation::Begin(Stage next) {
    stage = next;
    hasHour = hasRivals = hasToUseScoreInClient = false;
    OnChanged.Raise();
}

void TournamentParticipation::Forget() { Begin(Stage::Unknown); }
void TournamentParticipation::NoneIsKnown() { Begin(Stage::Outside); }

void TournamentParticipation::SignedOut() {
    auto& progress = SavedProgress();
    // A completed tournament stays noted: the backend may not know of its end, and would let its prize be won again.
    if (!progress.TournamentData().haveCompletedTournament) progress.TournamentData() = {};
    progress.LeaderboardData().clear();
    progress.Savegame()->haveToCheckIfPlayerHasWon = false;
    progress.Save();
    Forget();
}

void TournamentParticipation::Join(const std::string& tournamentId) {
    auto& progress = SavedProgress();
    progress.LeaderboardData().clear();
    progress.TournamentData() = {.tournamentId = tournamentId};
    progress.Savegame()->haveToCheckIfPlayerHasWon = false;
    progress.Save();
    Begin(Stage::Inside);
}

void TournamentParticipation::HourIsKnown(bool scoreIsOurs) {
    stage = Stage::Inside;
    hasHour = true;
    hasToUseScoreInClient = scoreIsOurs;
    OnChanged.Raise();
}

void TournamentParticipation::RivalsAreKnown() {
    stage = Stage::Inside;
    hasRivals = true;
    OnChanged.Raise();
}

// Gives the unlimited lives that the player missed because the answer to the join was lost. They end with the hour.
void TournamentParticipation::MakeUpForLostJoin() {
    auto& progress = SavedProgress();
    auto& record = progress.TournamentData();
    auto left = Service<CycleOnlineModeTimerService>().GetRemainingTime();
    bool isRunning = left > TimeSpan();
    if (record.haveCompletedTournament ? !isRunning : !record.tournamentId.empty()) return;
    record = {};
    if (isRunning)
        progress.InfiniteLivesEndDate() = std::max(progress.InfiniteLivesEndDate(), The<Clock>().LocalNow() + left);
    progress.Save();
}

void TournamentParticipation::Dissolve() {
    SavedProgress().TournamentData() = {};
    SavedProgress().Save();
    NoneIsKnown();
}

void TournamentParticipation::HourHasEnded() {
    SavedProgress().Savegame()->haveToCheckIfPlayerHasWon = true;
    SavedProgress().Save();
    OnChanged.Raise();
}

bool TournamentParticipation::ResultIsKnown() {
    auto& progress = SavedProgress();
    bool isNew = !std::exchange(progress.TournamentData().haveCompletedTournament, true);
    progress.LeaderboardData().clear();
    progress.Savegame()->haveToCheckIfPlayerHasWon = false;
    progress.Save();
    Begin(Stage::Outside);
    return isNew;
}

// ---- Where the player stands

bool TournamentParticipation::CanScore() const {
    return PlayerIsInTournament() && OnlineModeUtils::ModeCanBePlayed() &&
           Service<CycleOnlineModeTimerService>().GetRemainingTime() > TimeSpan();
}

bool TournamentParticipation::PlayerCanJoin() const {
    return stage == Stage::Outside && OnlineModeUtils::ModeCanBePlayed();
}

bool TournamentParticipation::IsResultDue() const { return SavedProgress().Savegame()->haveToCheckIfPlayerHasWon; }

}    // namespace game
