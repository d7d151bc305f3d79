#pragma once

#include "data/RewardTypes.h"
#include "match3/flow/states/BaseGameState.h"

#include <vector>

namespace game {

struct GenericBoosterEffect;
struct InGameTutorialConfig;

// The states that lead up to play, in their order. The board takes no touch in them, unless the tutorial allows it.

class LoadingState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
};

// Opens the screen, reports the start, and waits until the goals have been presented.
class StartingLevelState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void HandleOnStartGame();
};

// Shows the level's tutorial to a player who hasn't seen it.
class InGameTutorialState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;

    bool forceShow = false;    // for developers: also one that was seen

private:
    void ShowTutorial(InGameTutorialConfig& tutorial);
    void OnTutorialFinished();
};

// Puts the boosters on the board that the player has chosen, and those that are unlimited for now.
class ExecuteBoosterState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
    GenericBoosterEffect* GetGenericBoosterEffect(BoosterType type) const;    // or null

    std::vector<GenericBoosterEffect*> genericBoosterEffectList;

private:
    void GoToNextState();
};

// Puts on the board the prizes that levels won in a row have earned.
class ExecuteStreakPrizeState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void GoToNextState();
};

}    // namespace game
