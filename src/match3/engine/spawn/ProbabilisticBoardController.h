#pragma once

#include "app/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Draws rows of the level's tile table by weights that fall as a tile becomes common on the board.
class ProbabilisticBoardController : public Component {
public:
    void InitComponent(bool /*forceInit*/) {}
};

}    // namespace game
