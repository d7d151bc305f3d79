#pragma once

#include <cstddef>

namespace game {

class Match3BoardElement;

// Cells that a colour bomb takes count for the tournament.
namespace RainbowScore {

void FireDestroyElementEvent(std::size_t cells);
void ShowOn(Match3BoardElement& cell);    // a "+1", if it counts in the tournament

}    // namespace RainbowScore

}    // namespace game
