#pragma once

#include "home/flow/states/BaseHomeState.h"

// The way into a level, and out of the yard.
namespace game {

class BaseLevelInfoPopup;
struct BaseLevelInfoPopupData;
struct LevelGame;

// Shows a level's goals, lets the player choose boosters, and starts it.
class BaseLevelInfoState : public BaseHomeState {
public:
    static constexpr const char* levelKey = "id";

protected:
    // False when there is no such level: the machine has gone back to browsing then.
    bool ChooseLevel(int id);
    void Prepare(BaseLevelInfoPopup& popup);
    BaseLevelInfoPopupData PopupData() const;

    const LevelGame* currentLevelGame = nullptr;

private:
    void OnPlayLevel();
};

class LevelInfoState : public BaseLevelInfoState {
public:
    void Enter(const Parameters& parameters) override;

private:
    static void CheckTutorial();
};

// Offers a level of the endless mode, and the same one again until it is won.
class EndlessModeLevelInfoState : public BaseLevelInfoState {
public:
    void Enter(const Parameters& parameters) override;
};

// Offers to fill up the lives for gems, and returns to where it came from.
class NoMoreLivesState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void OnBuyLivesHandler();
};

// Covers the yard, and asks for the next scene. No state follows it.
class QuittingHomeState : public BaseHomeState {
public:
    enum class Params { NextState };
    enum class NextState { None, GameState, HomeState, SplashState };

    QuittingHomeState() { finalState = true; }
    void Enter(const Parameters& parameters) override;

private:
    static void GoToNextState(NextState nextState);
};

}    // namespace game
