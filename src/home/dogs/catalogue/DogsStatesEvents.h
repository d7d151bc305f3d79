#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"

namespace game {

class DogController;

struct DogsStatesEvents {
    static void FireDogAdoptionAnimationFinished(DogController& dog) { OnDogAdoptionAnimationFinished.Raise(dog); }

    static inline Event<DogController&> OnDogAdoptionAnimationFinished;    // a new dog has arrived and runs off
};

}    // namespace game
