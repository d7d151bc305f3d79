#pragma once

#include "match3/board/tiles/BH_DefaultTile.h"

namespace game {

// Is collected as soon as it appears.
class BH_CollectibleTile : public BH_DefaultTile {
public:
    void OnStart() override;
};

}    // namespace game
