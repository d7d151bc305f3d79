#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {
class Animator;
class Camera;
class Label;
}    // namespace engine

// The parts of a shop whose products stand in the world as models.
namespace game {

struct ProductInfo;
class SingleItemAlertController;

// A product's price, or the levels that are still to be won for it.
class PriceTag : public Component {
public:
    void Initialize(const ProductInfo* product);

    float priceTag_z = 2.05f;
    Ref<SceneObject> coin;
    Ref<Label> price, blockPrice;
    std::string lockText = "Unlocks in {0} levels";
    Ref<Animator> animator;    // this and the next are looked for below the price tag, unless they are set
    Ref<SingleItemAlertController> singleItemAlertController;
};

// A product on display, boxed while it is locked. Its mesh lies on its own object or on the first child.
class ShopItem : public Component {
public:
    const ProductInfo* productInfo = nullptr;
    int tier = 0;
    Ref<PriceTag> priceTag;
    Ref<SceneObject> blockedItemBox;
    float blockedItemBox_z = 1.55f;

    void OnEnable() override { priceTag->Initialize(productInfo); }
    void OnStart() override;
};

// Moves the camera along the shelves with the finger, and lets it glide to a stop.
class ShopCameraController : public Component {
public:
    Ref<Camera> shopCamera;
    float speed = 1;    // units for a drag across the whole screen
    float xMinLimit = 0, xMaxtLimit = 0;
    bool inMovement = false;    // without it drags do nothing

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    Vector3 initCameraPosition, cameraPosition;
    Vector2 deltaMoveViewport;    // in each frame
    Tween tween;
    Connections gestures;
};

}    // namespace game
