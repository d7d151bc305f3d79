#pragma once

#include "data/BoardTypes.h"

namespace game {

// What the next continue of the lost level gives, and what it costs.
struct ContinueOffer {
    static ContinueOffer Current();

    // Whether the player could make a move after it. More moves are of no use on a board that has none.
    bool Helps() const;

    int extraMoves = 0;    // seconds, against the clock
    TileType specialTile = TileType::NORMAL;
    int price = 0;    // in gems
};

}    // namespace game
