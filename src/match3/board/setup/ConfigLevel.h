#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// The switches of a board's level.
class ConfigLevel : public Component {
public:
    bool CombosEnabled = false;    // matches may make special tiles; also changes during play
    bool SideMoves = false;        // kept with the level only
    bool Reshuffle = true;
    bool SpawnersEnabled = false;
    bool EnableBorders = true;
    bool EnableFinalParty = true;
    bool UsedInInfiniteMode = false;
};

}    // namespace game
