#pragma once

#include "data/BoardTypes.h"

namespace game {

// What the next continue of the lost level gives, and what it costs.
struct ContinueOffer {
    static ContinueOffer Current();

    // Whether the player could make a move after the continue. More moves are of no use on a board that has none.
    bool Helps() const;

    int extraMoves = 0;    // seconds under a time limit
    TileType specialTile = TileType::NORMAL;
    int price = 0;    // in gems
};

}    // namespace game
