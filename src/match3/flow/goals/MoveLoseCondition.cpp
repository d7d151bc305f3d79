/*
 * Counts moves down and calls RunOut after each move that leaves none. MoveLoseCondition then
 * waits in a routine until the board is stable, and reports the loss if there are still no moves.
 */
#include "MoveLoseCondition.h"

#include "engine/base/Strings.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void CountedMoves::NewMove() {
    // Stays at 0, so a further move calls RunOut again.
    MovesLeft = std::max(MovesLeft - 1, 0);
    AbstractLoseCondition::NewMove();
    if (Check()) RunOut();
}

std::string CountedMoves::GetLoseCondTypeDescription() { return Format("Max Moves {0}", MaxMoves); }

void CountedMoves::UpdateCondition(int moves) {
    AbstractLoseCondition::UpdateCondition(moves);
    MovesLeft = moves;
    MaxMoves = static_cast<float>(moves);
}

void CountedMoves::InitWith(const AbstractLoseCondition* other) {
    AbstractLoseCondition::InitWith(other);
    // Only exactly the same class matches. MovesLeft isn't copied; InitComponent sets it from
    // MaxMoves.
    if (!other || typeid(*other) != typeid(*this)) return;
    auto& same = static_cast<const CountedMoves&>(*other);
    MaxMoves = same.MaxMoves;
    CheckMoves = same.CheckMoves;
}

void MoveLoseCondition::RunOut() {
    // One waiting routine is enough; a second would report the same loss twice.
    if (!reporting.IsRunning()) reporting = StartRoutine(ReportWhenStable());
}

// Moves may have been added while it waited for the board.
Routine MoveLoseCondition::ReportWhenStable() {
    while (!Match3BoardGameLogic::IsBoardStable()) co_await NextFrame{};
    if (Check()) RaiseOnLoseChecked();
}

}    // namespace game
