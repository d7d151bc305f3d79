#pragma once

#include "match3/board/TileColorType.h"

namespace game {

class BH_TileView;

// The templates "effects/NAME" of what specials and their combinations do, and of all bursts of particles. Their looks
// and times lie in catalogue/board/effects.json.
void RegisterEffects();

// Lets the view show how a tile of that colour pops, and how its layers crack.
void Enliven(BH_TileView& view, TileColorType color = TileColorType::None);

}    // namespace game
