#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <functional>

namespace game {

class Match3BoardGameLogic;

// How far a level is on its way to its end. It stays, so whoever comes late finds out here what the events have told.
// A pending loss can still become a win, but play never goes on after it without a continue.
enum class EndPhase { Playing, LosePending, Lost, WinPending, Won };

// Decides how the level ends, and tells it by the events of the logic beside it. Goal and limit may both report before
// the board has settled: the level ends once, and a win goes before a loss. A LevelEndHold puts its end off.
class LevelEnd : public Component {
public:
    void BeginPlay();    // also after a continue
    void FinishGame(bool win);
    void OnWinChecked();       // the goal of the board in play reports
    void CatchUpWithGoal();    // lets a goal report that was met while it was paused
    void AnnounceMetGoal();    // wins the level if its goal is met, even before the board has settled

    bool IsGoalMet() const;    // also before it has reported
    EndPhase Phase() const { return phase; }
    bool IsGameOver() const { return isGameOver; }
    int Holds() const { return canWinLoseChecked; }

private:
    friend class LevelEndHold;

    void IncrementCanWinLoseGame() { ++canWinLoseChecked; }
    void DecrementCanWinLoseGame();    // 0.1 s later

    Match3BoardGameLogic& Logic() const;
    void IsGameOver(bool value);    // switches the board's input off and on
    bool GoesOnWithNextBoard() const;
    Routine DecideBeforeNextBoard();
    Routine ManageGameEnd();
    void WinGame();
    void LoseGame();

    EndPhase phase = EndPhase::Playing;
    bool isGameOver = false;
    int canWinLoseChecked = 0;    // how many LevelEndHolds there are
    RoutineHandle lossDecision, gameEnd;
};

}    // namespace game
