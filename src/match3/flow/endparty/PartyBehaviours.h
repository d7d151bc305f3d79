#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"

// How the animators of a won level tell how far they have got.
namespace game {

// Tells its listeners, once in each run of its animator state, that the state has played to the end or was left early.
class LevelCompleteMachineStateBehavior : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override { isComplete = false; }
    void OnStateUpdate(Animator&, const StateInfo& state) override;
    void OnStateExit(Animator&, const StateInfo&) override { CheckComplete(); }

    void Add(std::function<void()> call) { calls += OnComplete.Subscribe(std::move(call)); }    // until the next Reset
    void CheckComplete();
    void Reset() { calls = {}; }

    Event<> OnComplete;
    bool isComplete = false;

protected:
    virtual void Tell() { OnComplete.Raise(); }

    Connections calls;
};

// Tells that the party for an unlocked dog is over, and then drops its listeners.
class UnlockedDogPartyCompleteStateBehavior : public LevelCompleteMachineStateBehavior {
public:
    void Finish() { CheckComplete(); }

private:
    void Tell() override;
};

class LevelCompletedPrologueBehaviour : public StateBehaviour {
public:
    void OnStateExit(Animator&, const StateInfo&) override { OnPrologueEnd.Raise(); }

    Event<> OnPrologueEnd;
};

class LevelCompletedPartyDogBehaviour : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const StateInfo&) override { OnPartyDogStarts.Raise(); }

    Event<> OnPartyDogStarts;
};

}    // namespace game
