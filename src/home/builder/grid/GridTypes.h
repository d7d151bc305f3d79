#pragma once

#include "data/GridPosition.h"
#include "engine/base/Math.h"
#include "engine/base/Object.h"

#include <vector>

namespace game {

class PlacementGrid;

enum class ElementFitStatus { Fits, Overlaps, OutOfBounds };

// A cell, and where its centre lies in the world.
struct PositionData {
    Vector3 WorldPosition;
    GridCell GridPosition;
};

struct PlacementGridPosition {
    Ref<PlacementGrid> placementGrid;
    GridCell gridPosition;
    GridCell dimensions;
};

// What one cell shows while the player builds.
struct PlacementTile {
    enum class PlacementTileState { Possible, NonAvailable, Default, CircuitElement };

    PlacementTileState currentPlacementTile = PlacementTileState::Default;
    bool isShown = false;    // only available cells are
};
using PlacementTileState = PlacementTile::PlacementTileState;

// A footprint is a count of cells along x and y. It lies at its anchor, the cell with the lowest x and y, and its cells
// are listed column by column.
inline std::vector<GridCell> CellsOf(GridCell anchor, GridCell footprint) {
    std::vector<GridCell> cells;
    for (int x = 0; x < footprint.x; ++x)
        for (int y = 0; y < footprint.y; ++y) cells.push_back({anchor.x + x, anchor.y + y});
    return cells;
}

constexpr GridCell FootprintAt(GridCell unturned, int degrees) {
    return degrees == 90 || degrees == 270 ? GridCell{unturned.y, unturned.x} : unturned;
}

// Whether two footprints share a cell, or come so near that fewer cells than the gap lie between them.
constexpr bool Overlap(GridCell anchor, GridCell footprint, GridCell otherAnchor, GridCell otherFootprint,
                       int gap = 0) {
    return anchor.x + footprint.x + gap > otherAnchor.x && otherAnchor.x + otherFootprint.x + gap > anchor.x &&
           anchor.y + footprint.y + gap > otherAnchor.y && otherAnchor.y + otherFootprint.y + gap > anchor.y;
}

}    // namespace game
