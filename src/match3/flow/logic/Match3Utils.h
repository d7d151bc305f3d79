#pragma once

#include "data/TutorialTypes.h"

#include <vector>

namespace game {

struct LevelMovements;

namespace Match3Utils {

// The number of moves in the array's first entry for the level, or -1.
int ReturnMovementsOfLevel(int level, const std::vector<LevelMovements>& levelMovementsArray);

// Report steps of a level's tutorial to the analytics: a single one, or all those that are marked for it.
void SendFTUEsOfStepInGameTutorial(int showedInLevel, int index);
void SendFTUEsOfInGameTutorial(TutorialName tutorialName);

}    // namespace Match3Utils
}    // namespace game
