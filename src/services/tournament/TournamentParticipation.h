#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"

#include <string>

namespace game {

// The player's part in the online tournament, as far as the game knows it. Whoever learns of something tells it here,
// and everybody else asks.
class TournamentParticipation {
public:
    // ---- What the game learns about the tournament. Changes of the savegame are saved.
    void Forget();         // nothing is known until the backend answers
    void SignedOut();      // forgets the tournament, and clears its record for the next player
    void NoneIsKnown();    // the backend knows of no tournament, so the player may join
    void Join(const std::string& tournamentId);
    void HourIsKnown(bool scoreIsOurs = false);    // from the timer; scoreIsOurs if the backend has lost the score
    void RivalsAreKnown();                         // the savegame has them
    void MakeUpForLostJoin();                      // if the game never heard of the tournament that it is in
    void HourHasEnded();                           // and the result is due
    bool ResultIsKnown();                          // notes the end; false if it was noted before
    void Dissolve();                               // drops a tournament that can't be decided any more

    Event<> OnChanged;

    // ---- Where the player stands
    bool PlayerIsInTournament() const { return stage == Stage::Inside; }
    bool CanScore() const;    // until the hour is over
    bool PlayerHasTournamentData() const { return hasHour && hasRivals; }
    bool PlayerCanJoin() const;
    bool IsUnknown() const { return !PlayerHasTournamentData() && stage != Stage::Outside; }
    bool HasToUseScoreInClient() const { return hasToUseScoreInClient; }
    bool IsResultDue() const;

private:
    enum class Stage { Unknown, Outside, Inside };
    void Begin(Stage next);

    Stage stage = Stage::Unknown;
    bool hasHour = false, hasRivals = false, hasToUseScoreInClient = false;
};

}    // namespace game
