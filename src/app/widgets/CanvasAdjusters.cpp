#include "CanvasAdjusters.h"

#include "engine/base/Process.h"

namespace game {

void CanvasScalerAdjuster::OnStart() {
    constexpr float widestSquarish = 1.3333334f;
    if (The<Screen>().Aspect() <= widestSquarish) Host().Need<Canvas>().match = matchWidthHeightValue;
}

void CanvasLayerSetter::OnEnable() {
    auto& canvas = Host().Need<Canvas>();
    canvas.overridesSorting = true;
    canvas.sortingLayer = std::string_view(layerName);
}

}    // namespace game
