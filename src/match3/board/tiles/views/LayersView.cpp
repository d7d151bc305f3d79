#include "LayersView.h"

#include "match3/board/Match3BoardElement.h"

namespace game {

void LayersView::SetupView() {
    BH_TileView::SetupView();
    ShowLayers();
}

void LayersView::OnStart() {
    View::OnStart();
    ShowLayers();
}

void LayersView::ShowLayers() {
    auto* element = dynamic_cast<Match3BoardElement*>(owner.Get());
    if (!element) return;
    int outermost = static_cast<int>(layerElementsList.size()) - element->health + (lastLayerOnLastHit ? 0 : 1);
    outermost = std::max(outermost, 0);
    for (int i = 0; auto& layer : layerElementsList) {
        if (layer) layer->Active(showsOnlyOutermost ? i == outermost : i >= outermost);
        ++i;
    }
}

SceneObject* LayersView::Outermost() const {
    for (auto& layer : layerElementsList)
        if (layer && layer->IsActive()) return layer.Get();
    return nullptr;
}

void LayersView::Hit(End endCallback) {
    ShowLayers();
    BH_TileView::Hit(std::move(endCallback));
    RaiseOnViewHitFinished();
}

}    // namespace game
