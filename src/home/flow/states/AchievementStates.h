#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

struct SetupSchematics;

// Shows the button of the achievements from their first level until all are collected, and goes on with the queue.
class AchievementsCheckState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

// Lists the achievements and grants those that the player claims. It leads back through the check of their button.
class ShowAchievementsPopupState : public BaseHomeState {
public:
    enum class Params { ShowInfoPopup };

    void Enter(const Parameters& parameters) override;

private:
    static void OnCollectHandler(const SetupSchematics& achievement);
};

}    // namespace game
