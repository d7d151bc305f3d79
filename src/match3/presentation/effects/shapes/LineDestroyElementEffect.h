#pragma once

#include "match3/board/BoardCoord.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears the row or the column of its origin, on each side up to a tile that stops it. The origin goes first, then two
// cells in each step.
class LineDestroyElementEffect : public AbstractDestroyElementEffect {
public:
    void Init(const TileList& tilesList) override;

    bool destroyRow = true;    // or else the column

    static Members Fields(auto list) {
        return Extend<AbstractDestroyElementEffect, &LineDestroyElementEffect::destroyRow>(list);
    }

protected:
    void CalculateAffectedElements() override;
    void SortAffectedElements() override;
    void GetNeighboursElements() override { AddNeighbourFromLinks(sweep); }
    Routine DestroyAffectedElementsDelayed() override;
    Routine ShockwaveAffectedElementsDelayed() override;

    BoardCoord Way() const;
    // How many cells lie on that side of the origin before the edge, or a tile that stops it.
    int Reach(BoardCoord way) const;

    Elements sweep;    // its cells in the order of their destruction

private:
    void AddPieceToList(Match3BoardPiece& piece);
};

}    // namespace game
