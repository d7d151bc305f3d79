#pragma once

#include "engine/drawing/depth/BakedTile.h"

namespace engine {

// A tile, or a part of it, as it is seen in this frame: stretched where it was baked for another scale.
class TilePatch {
public:
    // The area is in pixels of the given scale, from the origin of view space.
    TilePatch(const BakedTile& tile, Box area, float scale) : tile(&tile), area(area), shrink(tile.scale / scale) {}

    // Draws one of the tile's pictures on a surface that has the origin of view space at x and y.
    void Draw(const Pixels& picture, Surface& surface, int x, int y) const;
    void CopyDepths(Samples<Depth>& to) const;    // where their areas meet

    const BakedTile* tile;
    Box area;

private:
    float shrink;    // the tile's pixels for one that is seen
};

}    // namespace engine
