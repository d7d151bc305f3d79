#include "CrossDestroyElementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/presentation/effects/shapes/Sweeps.h"

namespace game {

void CrossDestroyElementEffect::Init(const TileList& tilesList) {
    AbstractDestroyElementEffect::Init(tilesList);
    rowElements.clear();
    columnElements.clear();
}

void CrossDestroyElementEffect::CalculateAffectedElements() {
    if (!Origin()) return;
    auto& board = *Origin()->Board;
    auto [row, column] = Origin()->boardPosition;
    for (int r = std::max(row + 1 - affectedRatio, 0); r < std::min(row + affectedRatio, board.numRows); ++r) {
        auto& band = rowElements.emplace_back();
        for (int c = 0; c < board.numColumns; ++c) AddToBand(band, r, c);
    }
    for (int c = std::max(column + 1 - affectedRatio, 0); c < std::min(column + affectedRatio, board.numColumns); ++c) {
        auto& band = columnElements.emplace_back();
        for (int r = 0; r < board.numRows; ++r) AddToBand(band, r, c);
    }
}

void CrossDestroyElementEffect::AddToBand(Elements& band, int row, int column) {
    auto& board = *Origin()->Board;
    auto* piece = board.IsValidCoord(row, column) ? board[row, column] : nullptr;
    if (!piece || piece == Origin() || piece->owner) return;
    Affect(piece);
    band.emplace_back(piece);
}

void CrossDestroyElementEffect::SortAffectedElements() {
    if (AffectedElements.empty()) return;
    auto& board = *Origin()->Board;
    auto [row, column] = Origin()->boardPosition;
    for (auto& band : rowElements)
        if (!band.empty())
            band = sweeps::Outwards(board, {band[0]->boardPosition.Row, column}, sweeps::rightwards, band);
    for (auto& band : columnElements)
        if (!band.empty()) band = sweeps::Outwards(board, {row, band[0]->boardPosition.Col}, sweeps::upwards, band);
}

void CrossDestroyElementEffect::GetNeighboursElements() {
    for (std::size_t band = 0; band < rowElements.size(); ++band) {
        AddNeighbourFromLinks(rowElements[band]);
        if (band < columnElements.size()) AddNeighbourFromLinks(columnElements[band]);
    }
}

// The cells that one step clears: two of each row and column. Columns beyond the number of rows are left out.
CrossDestroyElementEffect::Elements CrossDestroyElementEffect::CellsOfStep(std::size_t first) const {
    Elements cells;
    auto take = [&](const std::vector<Elements>& bands, std::size_t band, std::size_t entry) {
        if (band < bands.size() && entry < bands[band].size() && bands[band][entry])
            cells.push_back(bands[band][entry]);
    };
    for (std::size_t band = 0; band < rowElements.size(); ++band) {
        for (auto entry : {first, first + 1}) take(rowElements, band, entry);
        for (auto entry : {first + 1, first}) take(columnElements, band, entry);
    }
    return cells;
}

Routine CrossDestroyElementEffect::DestroyAffectedElementsDelayed() {
    for (std::size_t first = 0; first < CellsOfBand(); first += 2) {
        for (auto& cell : CellsOfStep(first)) DestroyAffectedElement(*cell, false, true);
        co_await Seconds{delayBetweenDestroyAffectedElements};
    }
    FinishDestruction();
}

Routine CrossDestroyElementEffect::ShockwaveAffectedElementsDelayed() {
    for (std::size_t first = 0; first < CellsOfBand(); first += 2) {
        for (auto& cell : CellsOfStep(first))
            for (auto way : {sweeps::upwards, sweeps::rightwards})
                for (auto& beside : sweeps::InLineWith(*cell, way, NeigbourElements)) ShockwaveAffectedElement(*beside);
        co_await Seconds{delayBetweenDestroyAffectedElements};
    }
}

}    // namespace game
