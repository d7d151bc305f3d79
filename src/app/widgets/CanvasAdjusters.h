#pragma once

#include "data/Engine.h"
#include "engine/ui/Canvas.h"

namespace game {

// Components that adapt the canvas on their object to the screen and the scene.

// On squarish screens the canvas keeps more of its width.
class CanvasScalerAdjuster : public Component {
public:
    float matchWidthHeightValue = 0.2f;

    void OnStart() override;
};

// Gives the canvas a layer of its own to be drawn in.
class CanvasLayerSetter : public Component {
public:
    std::string layerName;

    void OnEnable() override;
};

class CanvasMainCameraAssigner : public Component {
public:
    void OnCreate() override { Host().Need<Canvas>().camera = Camera::Main(); }
};

}    // namespace game
