#pragma once

#include "app/flow/FlowState.h"

namespace game {

class DogController;
class HomeFSM;

// What the states of the yard have in common.
//
//     void RateAppState::Enter(const Parameters& parameters) {
//         BaseHomeState::Enter(parameters);
//         if (!rating.NeedShowRate()) return Next();
//         listening += popup.OnCancel.Subscribe([this] { Next(); });
class BaseHomeState : public FlowState {
public:
    void Exit(FSMState* nextState) override;
    void Update() override { GivesWay(); }

    void ChangeToBrowsingState();
    // The player wants to go on: ends the state if it only shows something, and tells whether it has.
    virtual bool CutShort() { return false; }

protected:
    HomeFSM& HomeFsm() const;
    // Makes way for progress that another device has brought, before anything is gained here. Tells whether it has.
    bool GivesWay() const;
    void Next() const;       // in the queue of an arrival
    void PlayNextLevel();    // by way of browsing, where a player without lives returns to
    // For a callback that comes later, such as a camera's: it does nothing once the state has stopped listening.
    std::function<void()> DuringVisit(std::function<void()> call);
    // The session's prizes: first in their popup, then flying to their counters.
    void ShowClaimedRewards(std::function<void()> afterwards);

    // The yard
    void DisableMoveCameraGarden() const;
    void EnableMoveCameraGarden() const;
    void PauseGarden(bool hideDogs) const;
    void ResumeGarden(bool showDogs) const;
    void OnTapDogHandler(DogController& dog) const;    // chooses it, lets go of it, or sends the chosen one to play
    static void ReportAchievements();                  // how many wait to be collected
};

}    // namespace game
