#pragma once

#include "data/Engine.h"

namespace game {

// Registers the templates of the popups around a level, with those of their parts.
void RegisterLevelPopups();

// The parts of RegisterLevelPopups, one for each subject.
void RegisterStartPopups();
void RegisterWinPopup();
void RegisterLossPopups();
void RegisterPausePopups();
void RegisterRewardViews();

}    // namespace game
