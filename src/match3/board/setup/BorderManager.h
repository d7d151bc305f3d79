#pragma once

#include "app/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class Match3BoardPiece;

// Draws the frame around the playable cells of a board and around its holes.
class BorderManager : public Component {
public:
    virtual void Init() {}
    virtual void CalculateBorder(Match3BoardPiece& /*piece*/) {}
};

}    // namespace game
