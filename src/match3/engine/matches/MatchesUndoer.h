#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class DefaultTile;

// Removes the matches that a board holds before the player sees it, by giving as few tiles as possible other colours.
class MatchesUndoer : public Component {
public:
    void UndoMatches();       // of a new board, which also gets a possible move
    bool RecolorMatches();    // tells whether there were any

    bool active = true;
    int maxIterations = 2;
    bool respectLevelDesignConfig = false;    // recolours only tiles whose colour the level leaves to chance
    bool checkPossibleMatches = true;

private:
    bool UndoMatchesPass() const;
    bool IsCandidateTileToUndoMatch(const DefaultTile* tile) const;
    void CheckPossibleMatch() const;
};

}    // namespace game
