#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"

namespace game {

// Adds the points of a level to the player's score in the tournament. What fails isn't sent again.
class FirestoreOnlineModeWriter : public Object {
public:
    void SaveScoreOfOnlineMode(int score, int level);

    Event<> OnSavedSuccessfully, OnError;
};

}    // namespace game
