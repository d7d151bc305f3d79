#pragma once

#include "app/fsm/FSM.h"

namespace game {

class AnalyticGameEvent;
class DogController;
class GameConfig;
class GameSessionData;
class HomeFSM;
class SavegameManagerService;

// What the states of the yard have in common. Whatever one of them listens to, it stops listening when it is left.
//
//     void RateAppState::Enter(const Parameters& parameters) {
//         BaseHomeState::Enter(parameters);
//         if (!rating.NeedShowRate()) return Next();
//         listening += popup.OnCancel.Subscribe([this] { Next(); });
class BaseHomeState : public FSM::FSMState {
public:
    void Enter(const Parameters& parameters) override;    // overrides call it first
    void Exit(FSMState* nextState) override;

    void ChangeToBrowsingState();
    // To where it was entered from. A visit to another state that has led back here doesn't count.
    void ChangeToPreviousState() { ChangeState(enterState); }

protected:
    HomeFSM& HomeFsm() const;
    void Next() const;    // in the queue of an arrival
    // For what answers later, such as a camera: the call is left out if the state has stopped listening by then.
    std::function<void()> DuringVisit(std::function<void()> call);
    // The session's prizes: first in their popup, then flying to their counters.
    void ShowClaimedRewards(std::function<void()> afterwards);

    // The yard
    void DisableMoveCameraGarden() const;
    void EnableMoveCameraGarden() const;
    void PauseGarden(bool hideDogs) const;
    void ResumeGarden(bool showDogs) const;
    void OnTapDogHandler(DogController& dog) const;    // chooses it, lets go of it, or sends the chosen one to play

    // The game
    static const game::GameConfig& GameConfig();
    static GameSessionData& Session();
    static SavegameManagerService& Progress();
    static void Record(AnalyticGameEvent&& event);
    static bool HaveGemsDiscount();

    FSMState* enterState = nullptr;
    FSMState* exitState = nullptr;    // that it was left for last
    Connections listening;            // not even a raise that is under way reaches them after the exit
};

}    // namespace game
