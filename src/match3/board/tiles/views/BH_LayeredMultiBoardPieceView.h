#pragma once

#include "match3/board/tiles/views/LayersView.h"

namespace game {

// A cell of an area that has one picture below its layers. The area's first cell shows it.
class BH_LayeredMultiBoardPieceView : public LayersView {
public:
    Ref<SpriteRenderer> boneSpriteRenderer;
};

}    // namespace game
