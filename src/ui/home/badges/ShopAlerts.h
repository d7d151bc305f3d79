#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Label;
}    // namespace engine

// The badges that tell of products which the player hasn't seen yet. Their owners refresh them.
namespace game {

class ProductsManager;
struct CategoryRequirementsConfig;
struct ProductInfo;

// The badge on the shop's button, with the number of all new products.
class ShopBtnAlertController : public Component {
public:
    void Init();
    virtual void RefreshIndicator();
    void UpdateAlerts() { RefreshIndicator(); }

    void ShowAlert(int quantity);
    void ShowAlert() { unlockedAlertIcon->Active(true); }
    void HideAlert() { unlockedAlertIcon->Active(false); }

    Ref<SceneObject> unlockedAlertIcon;
    Ref<Label> quantityUnlockedText;    // may be none

protected:
    void ShowCount(int quantity);    // no badge for none
    void RefreshWhenDeselected();    // the button or toggle on its object
    const ProductsManager& Products();

private:
    ProductsManager* productsManager = nullptr;
};

// The badge on the shop's tab for the products of the zones.
class AreasTabAlertController : public ShopBtnAlertController {
public:
    void RefreshIndicator() override;
    void OnStart() override { RefreshWhenDeselected(); }
};

// The badge on the button of a category.
class CategoryItemsAlertController : public ShopBtnAlertController {
public:
    void RefreshIndicator() override;
    void OnStart() override { RefreshWhenDeselected(); }

    const CategoryRequirementsConfig* categoryRequirementsConfig = nullptr;
};

// The badge on a single product, without a number.
class SingleItemAlertController : public ShopBtnAlertController {
public:
    void Initialize(const ProductInfo* product);
    void RefreshIndicator() override;

private:
    const ProductInfo* productInfo = nullptr;
};

// Tells the animator of a category's button whether the shop has chosen it.
class CategoryShopButton : public Component {
public:
    void OnFrame() override;

    bool selected = false;
    Ref<Animator> animator;
};

}    // namespace game
