#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class LevelQuestEventCheckState : public BaseHomeState {
public:
    void Enter(const Parameters* parameters) override;
};

class ShowLevelQuestEventState : public BaseHomeState {
public:
    enum class Params { LevelEventQuest, OpenInfoPopup };

    void Enter(const Parameters* parameters) override;
};

}    // namespace game
