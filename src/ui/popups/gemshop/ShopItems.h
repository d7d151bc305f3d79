#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <functional>

namespace engine {
class Button;
class Image;
class Label;
class Sprite;
}    // namespace engine

// What stands on the shelves of the gem shop.
namespace game {

class ProductReceivedItemView;
struct Bundle;

// A big item: a bundle of several products.
class PackItemInfo : public Component {
public:
    void Init(const Bundle& bundle, std::function<void(const Bundle&)> onBuy);
    void ShowDiscount();    // its own, or that of the sale
    void SetButtonStatus(bool interactable);
    void Buy();
    void OnCreate() override;

    std::string GemShopCategory = "GemsShop", discountLocKey = "DiscountTextKeyId";
    Ref<Label> title, discountText;
    Ref<Image> spriteLabel, packBG;
    const Sprite *normalPackBG = nullptr, *specialPackBG = nullptr;
    Ref<Button> priceButton;
    Ref<SceneObject> contentParent;    // a grid
    Ref<SceneObject> discount;
    Ref<ProductReceivedItemView> gemProductReceivedItemView;

private:
    const Bundle* bundleInfo = nullptr;
    std::function<void(const Bundle&)> onBuyItem;
};

// What a small item shows: its picture, its name and the quantity.
class UniqueItemInfo : public Component {
public:
    void Init(const Bundle& bundle);    // which has a product
    void ShowDiscount();                // of the sale
    void Buy() { OnBuyGemItem.Raise(*bundleInfo); }

    Event<const Bundle&> OnBuyGemItem;

    std::string ShopCategory = "GemsShop", discountLocKey = "DiscountTextKeyId";
    Ref<Image> iconLabel;
    Ref<Label> title, quantityLabel, discountText;
    Ref<SceneObject> discount;

private:
    const Bundle* bundleInfo = nullptr;
};

// A small item: a bundle of one product. A bundle without products leaves its place empty.
class HardCoinsShopItem : public Component {
public:
    void SetupLabels(const Bundle& bundle);

    Event<const Bundle&> OnBuyHcShopItem;

    Ref<UniqueItemInfo> uniqueInfo;

private:
    void OnBuyGemItemHandler(const Bundle& bundle) { OnBuyHcShopItem.Raise(bundle); }

    Connection choice;
};

// The card that shows all bundles when it is tapped.
class ShowMoreShop : public Component {
public:
    Ref<Button> openExtendedButton;
    Ref<Label> showMoreText;
};

}    // namespace game
