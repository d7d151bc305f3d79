#pragma once

#include "match3/board/tiles/BH_DefaultTile.h"

namespace game {

// A dropper, which has to reach a cell where it can leave the board. Nothing else can destroy it: from the start it
// names itself as the one that does.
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
