#pragma once

#include "data/Engine.h"
#include "engine/drawing/Visual.h"

namespace game {

// Paints the tiles of the grid above it on the ground, each in the colour of its state.
class PlacementTilesView : public Visual {
public:
    void Draw(Painter& painter) const override;

    Colour defaultMaterial, posibleMaterial, circuitMaterial, noAvailableMaterial;
};

}    // namespace game
