#include "LevelPopups.h"

#include "content/level/hud/Goals.h"
#include "content/level/popups/Boosters.h"

namespace game {

void RegisterLevelPopups() {
    RegisterGoalItems();
    RegisterBoosterMessage();
    RegisterRewardViews();
    RegisterStartPopups();
    RegisterWinPopup();
    RegisterLossPopups();
    RegisterPausePopups();
}

}    // namespace game
