#include "LevelEndHold.h"

#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void LevelEndHold::Take() {
    if (held || !Match3BoardGameLogic::IsInstanceValid()) return;
    held = &Match3BoardGameLogic::Instance()->End();
    held->IncrementCanWinLoseGame();
}

void LevelEndHold::Release() {
    auto end = std::exchange(held, {});
    if (end && Match3BoardGameLogic::IsInstanceValid()) end->DecrementCanWinLoseGame();
}

}    // namespace game
