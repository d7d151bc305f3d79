#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "match3/board/AbstractBoardController.h"
#include "match3/board/BoardStart.h"
#include "match3/board/TileColorType.h"

#include <vector>

namespace game {

class AbstractWinCondition;
class BoardData;
class DefaultTile;
class Match3BoardElement;
class Match3BoardPiece;

// Lets the ground of its board spread: by one tile after each move, once the board has settled, unless the player has
// destroyed a piece of it in that move.
class BH_TileExpansionController : public AbstractBoardController {
public:
    static inline Event<TileType, TileColorType> OnExpansion;    // the ground had its turn, whether it spread or not

    Template tileToExpandGameObject;
    float timeToExpand = 0.01f;             // seconds after the board has settled
    bool randomBoardpieceExpand = false;    // to any free cell, and not only beside the ground

    // Levels may hold these two, but the ground spreads after every move whatever they say.
    int turnsToExpand = 1;
    bool expandAtStart = false;

    static Members Fields(auto list) {
        using T = BH_TileExpansionController;
        return Extend<AbstractBoardController>(
            list, Field("timeToExpand", &T::timeToExpand), Field("turnsToExpand", &T::turnsToExpand),
            Field("expandAtStart", &T::expandAtStart), Field("randomBoardpieceExpand", &T::randomBoardpieceExpand));
    }

    void OnCreate() override;
    void OnStart() override;

private:
    void OnStartGameHandler();
    void OnNewMoveHandler();
    void CheckTileExpansionDestroyed(Match3BoardElement& element);

    Routine ExpandTile();
    Match3BoardPiece* GetAvailableBoardPieceToExpand();
    std::vector<Match3BoardPiece*> FreeNeighbours();
    void ExpandInto(Match3BoardPiece& piece);
    void Cover(DefaultTile& old, DefaultTile& ground);

    const DefaultTile& TileToExpand() const;
    BoardData& Board() const;
    std::vector<Match3BoardPiece*> PiecesWith(TileType type) const;    // in play

    bool anyTileExpansionWasDestroyed = false;    // since the last turn
    BoardStart start;
};

}    // namespace game
