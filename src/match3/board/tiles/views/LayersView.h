#pragma once

#include "match3/presentation/views/BH_TileView.h"

#include <vector>

namespace game {

// Draws an element under layers by its health: all layers that are left, or only the outermost.
class LayersView : public BH_TileView {
public:
    void SetupView() override;
    void Hit(End endCallback) override;
    void ShowLayers();
    SceneObject* Outermost() const;    // of the layers that can be seen; null when there is none

    std::vector<Ref<SceneObject>> layerElementsList;    // the outermost first
    bool showsOnlyOutermost = false;
    bool lastLayerOnLastHit = false;    // the last point of health has a layer as well

    void OnStart() override;    // by now it has its final health
};

}    // namespace game
