#pragma once

#include "tests/match3/Bot.h"
#include "tests/match3/states/PlayedScene.h"

namespace game {

// The bot's move in the real level scene, by touching the screen, until the board has settled. It may see none.
inline void TouchAsBot(PlayedScene& scene) {
    if (auto move = Bot::Choose(); move && move->direction)
        scene.Drag(move->cell.Row, move->cell.Col, *move->direction);
    else if (move) scene.TapCell(move->cell.Row, move->cell.Col);
    scene.Settle();
}

// Until the level is decided, one way or the other.
inline void PlayAsBot(PlayedScene& scene) {
    scene.Until([&] {
        if (scene.Logic().Phase() != EndPhase::Playing) return true;
        if (scene.IsSettled() && !scene.Logic().IsGoalMet()) TouchAsBot(scene);
        return false;
    });
}

}    // namespace game
