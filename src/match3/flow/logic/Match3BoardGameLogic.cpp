#include "Match3BoardGameLogic.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/AbstractMatchesFinder.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/goals/AbstractWinCondition.h"

namespace game {

Match3BoardGameLogic::Match3BoardGameLogic(const Match3BoardGameLogic&) = default;

void Match3BoardGameLogic::OnCreate() { TileMovementService = Host().Find<game::TileMovementService>(); }

BoardData* Match3BoardGameLogic::CurrentBoard() {
    return IsInstanceValid() ? Instance()->CurrentBoardData.Get() : nullptr;
}

void Match3BoardGameLogic::TryCheckStableBoard() {
    if (IsInstanceValid()) StabilityChecker::Instance()->TryCheckStableBoard();
}

bool Match3BoardGameLogic::BoardReshuffleEnabled() {
    auto* board = CurrentBoard();
    return board && board->ConfigLevel() && board->ConfigLevel()->Reshuffle;
}

AbstractWinCondition* Match3BoardGameLogic::CurrentWinCondition() const {
    return LevelBoardData && CurrentBoardData ? CurrentBoardData->WinCondition() : nullptr;
}

AbstractLoseCondition* Match3BoardGameLogic::CurrentLoseCondition() const {
    if (!LevelBoardData || !CurrentBoardData) return nullptr;
    auto* global = LevelBoardData->globalLoseCondition.Get();
    return global ? global : CurrentBoardData->LoseCondition();
}

void Match3BoardGameLogic::StartGame(int nRetries) {
    Retries = nRetries;
    isGameOver = false;
    StabilityChecker::Instance()->ResetLock();
    OnStartGame.Raise();
    TryCheckStableBoard();
}

void Match3BoardGameLogic::FinishGame(bool win) { StartRoutine(ManageGameEnd(win)); }

Routine Match3BoardGameLogic::ManageGameEnd(bool hasWin) {
    if (isGameOver) co_return;
    (hasWin ? OnWinPending : OnLosePending).Raise();
    do co_await NextFrame{};
    while (CheckAnyTilePendingAction());
    if (std::exchange(isGameOver, true)) co_return;
    (hasWin ? OnWinFinished : OnLoseFinished).Raise();
}

void Match3BoardGameLogic::CountNewMovementService() {
    if (auto* limit = CurrentLoseCondition()) limit->NewMove();
}

bool Match3BoardGameLogic::CheckAnyTilePendingAction() const {
    if (!CurrentBoardData) return false;
    if (canWinLoseChecked > 0) return true;
    bool pending = false;
    CurrentBoardData->ApplyCancellableActionToAll(
        [&](Match3BoardPiece& piece) {
            pending = piece.Tile() && piece.Tile()->HasPendingAction();
            return !pending;
        },
        true);
    return pending;
}

void Match3BoardGameLogic::DecrementCanWinLoseGame() {
    CallLater(0.1, [this] {
        canWinLoseChecked = std::max(0, canWinLoseChecked - 1);
        if (canWinLoseChecked == 0 && StabilityChecker::Instance()->IsStable()) TryCheckStableBoard();
    });
}

}    // namespace game
