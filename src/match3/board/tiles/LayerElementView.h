#pragma once

#include "data/Engine.h"
#include "engine/drawing/SpriteRenderer.h"

namespace game {

// The picture of a layer, such as a chain or ice, which is drawn above what it covers.
class LayerElementView : public Component {
public:
    void SetSpriteLayerToUI() { spriteRenderer->sortingLayer = "UI"; }    // where a tutorial's overlay lies

    Ref<SpriteRenderer> spriteRenderer;
};

}    // namespace game
