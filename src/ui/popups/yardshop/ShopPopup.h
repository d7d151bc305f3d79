#pragma once

#include "app/popups/BasePopup.h"

#include <vector>

namespace engine {
class Button;
class Sprite;
}    // namespace engine

namespace game {

class AreasTabAlertController;
class CategoryItemsAlertController;
struct ProductInfo;
class ShelvingsManager;
class UICoinsController;

// The shop of the yard: the things for everywhere behind one tab, those of the zones behind the other. It only shows
// them; its opener hears which card was tapped, and sells.
//
//     popup.Initialize();
//     popup.InitializeShelvingsManager();
class ShopPopup : public BasePopup {
public:
    void Initialize() override;
    void InitializeShelvingsManager();    // makes the cards, the first time
    void Exit();                          // nothing, unless it is open

    void ShowItems(bool area, bool withoutEffect);
    void ShowProductInfo(const ProductInfo& product);
    void ShowProductInfo(const ProductInfo& product, int tier);
    void UpdateProductViewed(int productId);

    // For the tutorial
    ShelvingsManager& GenericShelvingsManager() const;
    SceneObject* GetDogHouseElement() const;
    void DisableExitButton();    // and the back key, until the next Initialize

    Event<const ProductInfo&, int> OnShowProductInfoShopPopup;    // with the tier

    Ref<ShelvingsManager> genericShelvingsManager, areaShelvingsManager;
    Ref<UICoinsController> uiCoinsController;
    std::vector<Ref<CategoryItemsAlertController>> categoryItemsAlertControllers;
    Ref<AreasTabAlertController> areasTabAlertControllers;
    Ref<Button> genericItemsTab, areaItemsTab, exitButton;
    const Sprite *selectedItemsSprite = nullptr, *unselectedItemsSprite = nullptr;
    float unselectedTabScale = 0.97f;

    void OnBackKey() override;

private:
    void ShowTab(Button& tab, bool isSelected) const;

    bool shelvesInitialized = false;
    Connections listening;    // to shelves and tabs
};

}    // namespace game
