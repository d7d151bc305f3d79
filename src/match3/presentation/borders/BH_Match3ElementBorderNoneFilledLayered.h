#pragma once

#include "match3/board/setup/Match3ElementBorder.h"
#include "match3/presentation/board/LayerClips.h"

namespace game {

// The ground of a cell that can give way, once, to what lies behind it.
class BH_Match3ElementBorderNoneFilledLayered : public BH_Match3ElementBoderNoneFilled {
public:
    static inline Event<BH_Match3ElementBorderNoneFilledLayered&> OnChangeLayer;

    void Init(BorderQuadrant quadrant, bool isInnerBorder) override;    // a level may begin with the ground gone
    void Discover();
    void UpdateLayer(bool withAnimation);
    bool LayerDiscovered() const { return layerDiscovered; }

    LayerClips clips;

private:
    bool layerDiscovered = false;
};

}    // namespace game
