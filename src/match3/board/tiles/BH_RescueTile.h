#pragma once

#include "match3/board/tiles/BH_DefaultTile.h"

namespace game {

// A dropper, which has to reach a cell where it can leave the board. From the start it names itself as the one that
// destroys it, so that the effects of specials spare it.
class BH_RescueTile : public BH_DefaultTile {
public:
    void InitComponent(bool forceInit) override;
    bool Retain(Component*, bool) override { return false; }
    void RaiseEventTileMovingStopped() override;
    void RaiseEventSwitchSuccess(DefaultTile* other) override;

private:
    void CheckIfIsFloor();
};

}    // namespace game
