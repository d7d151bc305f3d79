#include "LevelEndHold.h"

#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void LevelEndHold::Take() {
    if (level || !Match3BoardGameLogic::IsInstanceValid()) return;
    level = Match3BoardGameLogic::Instance();
    level->IncrementCanWinLoseGame();
}

void LevelEndHold::Release() {
    auto held = std::exchange(level, {});
    if (held && Match3BoardGameLogic::IsInstanceValid()) held->DecrementCanWinLoseGame();
}

}    // namespace game
