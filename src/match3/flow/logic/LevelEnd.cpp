/*
 * Takes the reports of goal and limit and leads the level through its phases to one end.
 * FinishGame sets a pending phase and starts a routine, which waits for the board, looks at the
 * goal once more and then wins or loses. The phase is shared by all of them and read again after
 * each wait, so a win that comes in meanwhile replaces a pending loss. BeginPlay sets everything
 * back to playing.
 */
#include "LevelEnd.h"

#include "match3/engine/matches/LockChecker.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "services/session/GameSessionData.h"

namespace game {

Match3BoardGameLogic& LevelEnd::Logic() const { return Host().Need<Match3BoardGameLogic>(); }

void LevelEnd::BeginPlay() {
    phase = EndPhase::Playing;
    IsGameOver(false);
}

void LevelEnd::IsGameOver(bool value) {
    isGameOver = value;
    Match3BoardGameLogic::AllowInput(!value);
}

// ---- The goal

bool LevelEnd::IsGoalMet() const {
    auto* goal = Logic().CurrentWinCondition();
    // A goal that was once completed counts as met even if its check fails by now.
    return goal && (goal->Check() || goal->isCompleted);
}

void LevelEnd::CatchUpWithGoal() {
    if (phase == EndPhase::Playing && IsGoalMet()) Logic().CurrentWinCondition()->CheckWin();
}

void LevelEnd::AnnounceMetGoal() {
    // With another board to come, a met goal doesn't win the level, so nothing is announced here.
    if (phase == EndPhase::WinPending || !IsGoalMet() || Logic().HasNextBoard()) return;
    auto& goal = *Logic().CurrentWinCondition();
    goal.Pause(true);    // it reports once
    goal.RaiseOnWinChecked();
}

void LevelEnd::OnWinChecked() {
    auto& logic = Logic();
    if (auto* session = GameSessionData::Find()) session->Match3IsInPartyMode = true;
    logic.OnWinBoard.Raise(*logic.CurrentBoardData);
    if (logic.HasNextBoard()) logic.ShowNextBoard();
    else FinishGame(true);
}

// ---- The decision

void LevelEnd::FinishGame(bool win) {
    // Once the end is final, later reports change nothing until BeginPlay.
    if (isGameOver) return;
    auto& logic = Logic();
    if (!win && logic.HasNextBoard()) {
        // The phase stays Playing during this wait, so the goal can still report and bring the
        // next board.
        if (!lossDecision.IsRunning()) lossDecision = StartRoutine(DecideBeforeNextBoard());
        return;
    }
    // A win replaces a pending loss, but a loss never replaces a pending win.
    if (phase != EndPhase::WinPending) phase = win ? EndPhase::WinPending : EndPhase::LosePending;
    if (auto* limit = logic.CurrentLoseCondition(); win && limit) limit->Pause(true);
    (win ? logic.OnWinPending : logic.OnLosePending).Raise();
    // A routine that already runs isn't started again; it reads the new phase by itself.
    if (!gameEnd.IsRunning()) gameEnd = StartRoutine(ManageGameEnd());
}

// Whatever the last move has set off may still meet the goal, also tiles that fall into cells which a combination frees
// only later. Such tiles set out a frame after that, so the board has to be quiet for two.
static Routine LetLastMoveEnd(std::function<bool()> isDecided) {
    Match3BoardGameLogic::AllowInput(false);
    for (int quietFrames = 0; quietFrames < 2 && !isDecided();) {
        co_await NextFrame{};
        bool isQuiet = Match3BoardGameLogic::IsBoardStable() && !LockChecker::Instance()->IsLocked();
        // One busy frame starts the count anew: quiet, busy, quiet, quiet ends after the fourth
        // frame.
        quietFrames = isQuiet ? quietFrames + 1 : 0;
    }
    Match3BoardGameLogic::AllowInput(true);
}

bool LevelEnd::GoesOnWithNextBoard() const {
    return Logic().HasNextBoard() && (Logic().IsChangingBoard() || IsGoalMet());
}

// Waits before it announces a loss, which can't be taken back: the goal may still bring the next board.
Routine LevelEnd::DecideBeforeNextBoard() {
    co_await LetLastMoveEnd([this] { return Logic().IsChangingBoard(); });
    CatchUpWithGoal();
    // The goal may have reported during the wait or in the line above, so the loss goes ahead only
    // if nothing else was decided.
    if (phase != EndPhase::Playing || GoesOnWithNextBoard()) co_return;
    phase = EndPhase::LosePending;
    Logic().OnLosePending.Raise();
    IsGameOver(true);
    LoseGame();
}

Routine LevelEnd::ManageGameEnd() {
    if (phase == EndPhase::LosePending) co_await LetLastMoveEnd([this] { return phase != EndPhase::LosePending; });
    // This can turn the pending loss into a pending win, so it has to come before the phase is
    // read below.
    AnnounceMetGoal();
    if (phase == EndPhase::WinPending) {
        // Waits at least one frame, even if the board is stable already.
        do co_await NextFrame{};
        while (!Match3BoardGameLogic::IsBoardStable());
    }
    IsGameOver(true);
    if (phase == EndPhase::WinPending) WinGame();
    else LoseGame();
}

void LevelEnd::WinGame() {
    auto& logic = Logic();
    if (auto* limit = logic.CurrentLoseCondition()) limit->DoWin();
    auto celebration = logic.IsEndlessMode() ? Template() : logic.WinExtraActionToDo;
    // The callback may come after this component is gone, hence the Ref. Until it comes, the phase
    // stays WinPending.
    Match3BoardGameLogic::ExecuteExtraActionToDo(celebration, [self = Ref(this)] {
        if (!self) return;
        self->phase = EndPhase::Won;
        self->Logic().OnWinFinished.Raise();
    });
    logic.SetBoardEnabledState(false, logic.stopSpawnWhenWinGame);
}

void LevelEnd::LoseGame() {
    auto& logic = Logic();
    // Set before the event, so that its listeners already find the level lost.
    phase = EndPhase::Lost;
    logic.OnLoseFinished.Raise();
    logic.SetBoardEnabledState(false, logic.stopSpawnWhenLoseGame);
}

void LevelEnd::DecrementCanWinLoseGame() {
    CallLater(0.1, [this] {
        // Only the last hold to end asks for a check: of two, the first brings the count to 1 and
        // the second to 0. On an unstable board it asks for none.
        if (--canWinLoseChecked == 0 && StabilityChecker::Instance()->IsStable())
            Match3BoardGameLogic::TryCheckStableBoard();
    });
}

}    // namespace game
