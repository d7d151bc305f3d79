#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "match3/board/setup/BorderType.h"

namespace game {

class BaseSet;
class Match3BoardPiece;
class Match3ElementBorder;

// Draws the frame around the playable cells of a board and around its holes, a quarter of a cell at a time.
class BorderManager : public Component {
public:
    virtual void Init();    // once, before the first border
    void CalculateBorder(Match3BoardPiece& piece);

    BaseSet* borderSet = nullptr;    // of Match3ElementBorders; without one, that of the board is taken
    Ref<SceneObject> borderParent;

protected:
    // Makes one piece, or none. Inner ones lie within the cell, the others beyond the edge of the board.
    virtual Match3ElementBorder* GetPrefab(Match3BoardPiece& piece, BorderType type, BorderQuadrant quadrant,
                                           bool isInnerPiece);

private:
    void InstantiateInnerBorderType(Match3BoardPiece& hole, BorderQuadrant quadrant);
    void InstantiateOutterBordersType(Match3BoardPiece& piece, BorderQuadrant quadrant);
};

// The game's borders: the ground of a cell is one piece, not four, and all of them lie behind the tiles.
class BH_BorderManager : public BorderManager {
public:
    void Init() override;

    Vector3 borderContainerPositionOffset{0, 0, 2};
    std::vector<Ref<Match3ElementBorder>> ElementBorderList;    // the ground of every cell

protected:
    Match3ElementBorder* GetPrefab(Match3BoardPiece& piece, BorderType type, BorderQuadrant quadrant,
                                   bool isInnerPiece) override;
};

}    // namespace game
