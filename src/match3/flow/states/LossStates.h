#pragma once

#include "liveops/events/ISinglePlayerEvent.h"
#include "match3/flow/states/BaseGameState.h"

#include <vector>

namespace game {

class LevelFailedPopup;
class OutOfMovesPopup;

// Offers a continue. Who turns it down is told up to two things that a loss costs, before the level is lost.
class OutOfMovesState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
    void OnContinueHandler();

private:
    void OnExitHandler();
    void ExitDefinitely();

    Ref<OutOfMovesPopup> outOfMovesPopup;
    std::vector<LossAversionInfo> losses;    // in the events and the season pass
    int lossAversionPanelsShown = 0;
};

// The base of the states that offer another try, with boosters to choose for it.
class LevelFailedState : public BaseGameState {
protected:
    LevelFailedPopup& PrepareLevelFailedPopup(bool hasFailed);
};

// Settles the loss, once, and offers another try.
class LoseState : public LevelFailedState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void Settle();
    void GrantSafeZoneLives() const;

    bool isSettled = false;
};

// Sells lives to a player who wants another try, and begins it as soon as there is a life.
class NoMoreLivesInGameState : public BaseGameState {
public:
    void Enter(const Parameters& parameters) override;
    void OnBuyLives();

private:
    static bool HasLifeComeBack();
};

// The player wants to begin again. After a move that is a loss; before it, it is free.
class RetryLevelState : public LevelFailedState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void AskToGiveUp();
    void OfferFreeRetry();
    void RetryForFree();
};

}    // namespace game
