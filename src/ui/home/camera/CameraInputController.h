#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {
struct Gesture;
struct Pinch;
}    // namespace engine

namespace game {

struct CameraLimit {
    float xMin = 0, xMax = 0, zMin = 0, zMax = 0;    // of its place in its parent's space
    float ortographicMinSize = 0, ortographicMaxSize = 0;
};

// Pans and zooms the camera of its object directly, for a scene without virtual cameras.
class CameraInputController : public Component {
public:
    std::uint32_t cameraLayerMask = Layers::all;
    float speed = 10;    // units for a drag across the screen
    float orthographicSizeZoomSpeed = 0.5f;
    bool pinchEnabled = false;
    CameraLimit cameraLimit;

    static bool LayerMaskContains(std::uint32_t mask, int layer) { return mask >> (layer & 31) & 1; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { gestures = {}; }

private:
    void StartDrag(const Gesture& drag);
    void Drag(const Gesture& drag);
    void Zoom(const Pinch& pinch);

    float startHeight = 0;
    bool inMovement = false;
    Connections gestures;
};

}    // namespace game
