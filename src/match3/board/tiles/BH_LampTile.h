#pragma once

#include "match3/board/tiles/BH_DefaultTile.h"

namespace game {

// A lamp, which every hit switches on or off.
class BH_LampTile : public BH_DefaultTile {
public:
    static inline Event<BH_LampTile&, bool> OnLampSwitched;    // with whether it is on now

    using BH_DefaultTile::Destroy;
    void InitComponent(bool forceInit) override;
    void Destroy(Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit,
                 bool forceCallOnFinishDestroy) override;

    bool isOn = false;                  // whether the player sees it lit
    bool lampSwitched = false;          // it will be on when the hits that are on their way have come
    bool lampTargetedLocked = false;    // a homing special is on its way
    bool lampIsLocked = false;          // the goal is reached
};

}    // namespace game
