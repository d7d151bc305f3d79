#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// What is switched on or off on a board.
class ConfigLevel : public Component {
public:
    bool CombosEnabled = false;    // matches may make special tiles; also changes during play
    bool SideMoves = false;        // stands in level files, but has no effect
    bool Reshuffle = true;
    bool SpawnersEnabled = false;
    bool EnableBorders = true;
    bool EnableFinalParty = true;
    bool UsedInInfiniteMode = false;
};

}    // namespace game
