#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

// Starts the week's journey when it is first seen, and gives it its button.
class LevelQuestEventCheckState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

// The journey's popup: the boat catches up with the player's wins, and chests are claimed.
class ShowLevelQuestEventState : public BaseHomeState {
public:
    enum class Params { LevelEventQuest, OpenInfoPopup };

    void Enter(const Parameters& parameters) override;
};

}    // namespace game
