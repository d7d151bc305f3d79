#pragma once

#include "data/Engine.h"
#include "engine/ui/Area.h"

namespace game {

class BoosterViewManager;

// The three boosters on their card, 740 x 210 with its heading, centred at this point of the parent.
BoosterViewManager& AddBoosterRow(Under parent, Vector2 anchor, Vector2 position);

void RegisterBoosterMessage();

}    // namespace game
