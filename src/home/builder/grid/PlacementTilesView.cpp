#include "PlacementTilesView.h"

#include "engine/scene/SceneObject.h"
#include "home/builder/grid/PlacementGrid.h"

namespace game {

void PlacementTilesView::Draw(Painter& painter) const {
    constexpr float margin = 0.04f;    // of a cell, left free around its tile
    auto* grid = Host().FindAbove<PlacementGrid>();
    if (!grid) return;

    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (auto cell : CellsOf({}, grid->GridDimensions())) {
        auto& tile = grid->Tile(cell);
        if (!tile.isShown) continue;
        auto colour = std::array{posibleMaterial, noAvailableMaterial, defaultMaterial,
                                 circuitMaterial}[static_cast<std::size_t>(tile.currentPlacementTile)];
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<int>(vertices.size()) + corner);
        Rect square{{static_cast<float>(cell.x) + margin, static_cast<float>(cell.y) + margin},
                    {1 - 2 * margin, 1 - 2 * margin}};
        for (Vector2 corner : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}}) vertices.push_back({square.At(corner), colour});
    }
    float edge = grid->GridSize();
    painter.Draw(vertices, indices, grid->Host().ToWorld() * Matrix{{edge, 0, 0}, {0, 0, edge}, {0, 1, 0}, {}});
}

}    // namespace game
