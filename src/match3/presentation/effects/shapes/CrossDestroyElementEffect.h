#pragma once

#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears whole rows and columns through its origin and beside it, outwards, but not the origin itself. With an
// affectedRatio of 1 that is one of each, with 2 three.
class CrossDestroyElementEffect : public AbstractDestroyElementEffect {
public:
    void Init(const TileList& tilesList) override;

    std::size_t FirstRowElementsCount() const { return rowElements.empty() ? 0 : rowElements.front().size(); }
    std::size_t FirstColumnElementsCount() const { return columnElements.empty() ? 0 : columnElements.front().size(); }

    std::vector<Elements> rowElements, columnElements;    // the cells of each row and of each column

protected:
    void CalculateAffectedElements() override;
    void SortAffectedElements() override;
    void GetNeighboursElements() override;
    Routine DestroyAffectedElementsDelayed() override;
    Routine ShockwaveAffectedElementsDelayed() override;

private:
    void AddToBand(Elements& band, int row, int column);
    Elements CellsOfStep(std::size_t first) const;
    std::size_t CellsOfBand() const { return std::max(FirstRowElementsCount(), FirstColumnElementsCount()); }
};

}    // namespace game
