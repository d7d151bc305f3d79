#pragma once

#include "engine/motion/Tween.h"
#include "home/flow/states/BaseHomeState.h"

#include <memory>

namespace game {

struct AdoptedDog;

// For the states that bring a dog into the yard which the savegame already holds.
class BaseDogArrivalState : public BaseHomeState {
public:
    using Action = std::function<void()>;

protected:
    struct Arrival {
        bool addsHappiness = false;
        bool movesCamera = true;
    };

    DogController* BringIn(const std::shared_ptr<AdoptedDog>& adoptedDog, bool addsHappiness) const;    // or null

    // Shows the arrival between black stripes, until the dog runs off or the player skips it. The stripes stay until
    // the action removes them.
    void PlayArrival(const std::shared_ptr<AdoptedDog>& adoptedDog, Arrival arrival, Action afterwards);
};

// Shows a new dog coming in, then the whole yard.
class AddDogToYardState : public BaseDogArrivalState {
public:
    enum class Actions { Add, SkipCameraNewDog };
    enum class Params { Dog, AddHappiness, Action };    // without an action, browsing follows

    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

    static inline Event<> OnFinishAdoptDog;

private:
    void RestoreUI(const Action& actionToDo);

    bool hasDog = false;
};

// Brings in the player's very first dog (the session's `LastAdoptedDog`), while the camera slowly closes in on it.
class AddFirstDogToYardState : public BaseDogArrivalState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

    static inline Event<> OnFinishAdoptDog;

private:
    void DoZoomIn(DogController& dog);
    void OnFinishCameraDollyTrack();

    static constexpr double delayFinish = 10;
    static constexpr float startDistanceForZoomIn = 8, endDistanceForZoomIn = 4;

    Tween zoom;
    bool hasDog = false;
};

// Adopts a dog for nothing and lets it in without any ado.
class AddNewDogInBackgroundWithActionAtTheEndState : public BaseDogArrivalState {
public:
    enum class Params { DogId };
    enum class Actions { DoAction };

    void Enter(const Parameters& parameters) override;
};

}    // namespace game
