#include "ShopScene.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Strings.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Label.h"
#include "home/products/ProductsManager.h"
#include "ui/home/badges/ShopAlerts.h"

namespace game {

static void PutAtDepth(SceneObject& object, float z) { object.Position({object.Position().x, object.Position().y, z}); }

void PriceTag::Initialize(const ProductInfo* product) {
    if (!animator) animator = Host().FindBelow<Animator>();
    if (!singleItemAlertController) singleItemAlertController = Host().FindBelow<SingleItemAlertController>();
    singleItemAlertController->Initialize(product);
    if (product) {
        int levels = Service<ProductsManager>().LevelsToUnlockProduct(*product);
        price->text = ToText(product->productPrice);
        blockPrice->text = Format(lockText, levels);
        animator->SetBool("unlocked", levels <= 0);
    }
    PutAtDepth(Host(), priceTag_z);
}

void ShopItem::OnStart() {
    bool isLocked = Service<ProductsManager>().LevelsToUnlockProduct(*productInfo) > 0;
    PutAtDepth(*blockedItemBox, blockedItemBox_z);
    blockedItemBox->Active(isLocked);
    auto& model = Host().Find<MeshRenderer>() || Host().Children().empty() ? Host() : *Host().Children().front();
    model.Need<MeshRenderer>().material.Int("_Locked", isLocked ? 1 : 0);
}

// ---- The camera

void ShopCameraController::OnCreate() { initCameraPosition = cameraPosition = shopCamera->Host().LocalPosition(); }

void ShopCameraController::OnEnable() {
    constexpr double glideSeconds = 0.5;
    auto& input = The<Gestures>();
    gestures += input.OnDragStart.Subscribe([this](const Gesture& drag) {
        if (drag.fingers == 1) tween.Kill();
    });
    gestures += input.OnDrag.Subscribe([this](const Gesture& drag) {
        auto screen = shopCamera->PixelSize();
        if (inMovement) deltaMoveViewport = Vector2(drag.movement.x / screen.x, drag.movement.y / screen.y) * -speed;
    });
    gestures += input.OnRelease.Subscribe([this](const Gesture&) {
        tween.Kill();
        tween =
            Change(deltaMoveViewport.x, 0, glideSeconds, [this](float x) { deltaMoveViewport.x = x; }).Target(*this);
    });
}

void ShopCameraController::OnDisable() {
    gestures.Disconnect();
    tween.Kill();
    deltaMoveViewport = {};
    cameraPosition = initCameraPosition;
    if (shopCamera) shopCamera->Host().LocalPosition(cameraPosition);
}

void ShopCameraController::OnFrame() {
    cameraPosition.x = std::clamp(cameraPosition.x + deltaMoveViewport.x, xMinLimit, xMaxtLimit);
    shopCamera->Host().LocalPosition(cameraPosition);
}

}    // namespace game
