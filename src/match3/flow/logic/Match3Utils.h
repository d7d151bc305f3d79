#pragma once

#include "data/TutorialTypes.h"

#include <vector>

namespace game {

struct LevelMovements;

namespace Match3Utils {

// The moves in the first entry for that level, or -1.
int ReturnMovementsOfLevel(int level, const std::vector<LevelMovements>& levelMovementsArray);

// The landmarks of a level's tutorial: that of one step, and those of all steps that have one.
void SendFTUEsOfStepInGameTutorial(int showedInLevel, int index);
void SendFTUEsOfInGameTutorial(TutorialName tutorialName);

}    // namespace Match3Utils
}    // namespace game
