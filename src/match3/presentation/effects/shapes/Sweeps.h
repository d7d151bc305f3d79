#pragma once

#include "match3/board/BoardCoord.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

class BoardData;

// What lines and crosses have in common.
namespace sweeps {

using Elements = AbstractDestroyElementEffect::Elements;

// Of two cells at the same distance, a sweep takes the right one first in a row, and the upper one in a column.
constexpr BoardCoord rightwards{0, 1}, upwards{-1, 0};

// Those of the cells that lie on the line through the centre, by their distance from it and without the centre itself.
Elements Outwards(const BoardData& board, BoardCoord centre, BoardCoord way, const Elements& cells);

// Those of the cells that lie on the line through this one.
Elements InLineWith(const Match3BoardElement& cell, BoardCoord way, const Elements& cells);

}    // namespace sweeps

}    // namespace game
