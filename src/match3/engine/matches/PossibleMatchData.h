#pragma once

#include "data/BoardTypes.h"
#include "match3/engine/matches/MatchData.h"

namespace game {

class Match3BoardPiece;

// One move that the player could make, and the match that it would bring.
struct PossibleMatchData {
    Ref<DefaultTile> triggeredTile;
    TileMoveDirection tileMovement = TileMoveDirection::Count;    // Count: no direction could be told
    MatchData match;
    Ref<Match3BoardPiece> destination;    // of the moved tile; null where it matches in its own cell
};

}    // namespace game
