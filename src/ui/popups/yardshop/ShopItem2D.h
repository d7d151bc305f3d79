#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Image;
class Label;
}    // namespace engine

namespace game {

struct ProductInfo;
class SingleItemAlertController;

// The card of a product on a shelf: its picture, and its price or the levels that are still to be won for it. Its
// animator has the switch "unlocked".
class ShopItem2D : public Component {
public:
    void Tap();
    virtual void SetItemState();
    bool IsItemUnlocked() const;    // by levels
    bool RevealPicture();           // once the card has been seen; tells whether it did so now

    Event<const ProductInfo&> OnTap;
    Event<int> OnItemCardVisible;    // once, with the product's id

    const ProductInfo* ItemData = nullptr;

    // Each but the animator may be none.
    Ref<SceneObject> BottomContainer, priceBag;
    Ref<Label> Name, Price, BlockPrice;
    Ref<Image> ProductScreenshot, iconCategory;
    Ref<Animator> animator;
    Ref<SingleItemAlertController> singleItemAlertController;

    void OnEnable() override { SetItemState(); }
    void OnStart() override { SetItemState(); }
    void OnFrame() override;

private:
    bool IsOnScreen() const;

    bool isVisible = false;
};

}    // namespace game
