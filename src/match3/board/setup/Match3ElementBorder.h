#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/setup/BorderType.h"

namespace engine {
class Sprite;
}

namespace game {

class Match3BoardPiece;

// A piece of a board's frame. It is made in the middle of its cell, and Init moves it to where it belongs.
class Match3ElementBorder : public Component {
public:
    // Moves the piece into its quadrant, and an outer one half a cell farther, out of the board.
    virtual void Init(BorderQuadrant quadrant, bool isInnerBorder);

    BorderType match3BorderType{};
    Ref<Match3BoardPiece> boardPiece;
};

// The ground of a whole cell. It stays in the cell's middle, and its pictures alternate like a chessboard's.
class BH_Match3ElementBoderNoneFilled : public Match3ElementBorder {
public:
    void Init(BorderQuadrant quadrant, bool isInnerBorder) override;

    const Sprite* oddSprite = nullptr;    // of every other cell
};

}    // namespace game
