#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

namespace game {

// A pair of whole numbers, above all a place in a grid.
struct GridCell {
    int x = 0;
    int y = 0;
    auto operator<=>(const GridCell&) const = default;
    static Members Fields(auto list) { return list(Field("x", &GridCell::x), Field("y", &GridCell::y)); }
};

// Where something stands in the yard.
struct GridPosition {
    GridCell position;
};

}    // namespace game
