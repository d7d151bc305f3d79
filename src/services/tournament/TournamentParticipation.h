#pragma once

#include "engine/base/Event.h"

#include <string>

namespace game {

// The player's part in the online tournament, as far as the game knows it. Whoever learns of something tells it here,
// and everybody else asks.
class TournamentParticipation {
public:
    // ---- What happens. Whatever concerns the savegame is saved.
    void Forget();         // nothing is known until the backend answers
    void SignedOut();      // likewise, and the record is none of the next player's
    void NoneIsKnown();    // to the backend, so the player may join
    void Join(const std::string& tournamentId);
    void HourIsKnown(bool scoreIsOurs = false);    // by the timer; the backend may have forgotten the score
    void RivalsAreKnown();                         // the savegame has them
    void MakeUpForLostJoin();                      // if the game never heard of the tournament that it is in
    void HourHasEnded();                           // and the result is due
    bool ResultIsKnown();                          // false if it was before
    void Dissolve();                               // nobody can decide it any more

    Event<> OnChanged;

    // ---- Questions
    bool PlayerIsInTournament() const { return stage == Stage::Inside; }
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
