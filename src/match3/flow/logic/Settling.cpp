#include "Settling.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/matches/LockChecker.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

bool IsBoardSettled() {
    auto* shuffle = FindController<BoardShuffleController>();
    return Match3BoardGameLogic::IsBoardStable() && !LockChecker::Instance()->IsLocked() &&
           !(shuffle && shuffle->IsBoardReshuffling);
}

Routine WaitSettled(float stableSeconds, float timeout, std::function<void()> onTimeout) {
    auto& clock = The<Clock>();
    double start = clock.Now(), lastUnrest = start;
    while (true) {
        if (!IsBoardSettled()) lastUnrest = clock.Now();
        else if (clock.Now() - lastUnrest >= stableSeconds) co_return;
        if (timeout > 0 && clock.Now() - start > timeout) break;
        co_await NextFrame{};
    }
    if (onTimeout) onTimeout();
}

}    // namespace game
