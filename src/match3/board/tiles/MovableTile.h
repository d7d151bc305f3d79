#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// A tile that goes by moving others, such as the lifting balloon.
class MovableTile : public DefaultTile {
public:
    Template movementEffectPrefab;
    bool consumeMoveOnClick = false;
    bool destroyOnTap = false;
    bool executedOnTap = false;
};

}    // namespace game
