#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Label;
}    // namespace engine

namespace game {

class LatePicture;
struct ProductInfo;
class SingleItemAlertController;

// The card of a product on a shelf: its picture, and its price or the levels that are still to be won for it. Its
// animator has the switch "unlocked".
class ShopItem2D : public Component {
public:
    void Tap();
    virtual void SetItemState();
    bool IsItemUnlocked() const;    // by levels

    Event<const ProductInfo&> OnTap;
    Event<int> OnItemCardVisible;    // once, with the product's id

    const ProductInfo* ItemData = nullptr;

    // Each but the animator may be none.
    Ref<SceneObject> priceBag;
    Ref<Label> Name, Price, BlockPrice;
    Ref<LatePicture> ProductScreenshot;
    Ref<Animator> animator;
    Ref<SingleItemAlertController> singleItemAlertController;

    void OnEnable() override { SetItemState(); }
    void OnStart() override { SetItemState(); }
    void OnFrame() override;

private:
    bool isVisible = false;
};

}    // namespace game
