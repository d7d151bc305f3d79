#pragma once

#include "app/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Removes the matches that a freshly filled board already holds, before the player sees them.
class MatchesUndoer : public Component {
public:
    virtual void UndoMatches() {}

    bool active = true;
    int maxIterations = 2;
    bool respectLevelDesignConfig = false;
    bool checkPossibleMatches = true;
};

}    // namespace game
