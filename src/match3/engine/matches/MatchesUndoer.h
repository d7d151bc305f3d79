#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

class Match3BoardPiece;

// Removes the matches that a board holds before the player sees it, by giving as few tiles as possible other colours.
class MatchesUndoer : public Component {
public:
    using Pieces = std::vector<Match3BoardPiece*>;

    void UndoMatches();    // of a new board, which also gets a possible move
    // Undoes matches by recolouring tiles in these cells. Tells whether there were any matches.
    bool RecolorMatches(const Pieces& pieces);

    bool active = true;
    int maxIterations = 2;
    bool respectLevelDesignConfig = false;    // a new board keeps the colours that its level sets
    bool checkPossibleMatches = true;

private:
    static bool UndoMatchesPass(const Pieces& pieces);
    static void CheckPossibleMatch(Pieces pieces);
};

}    // namespace game
