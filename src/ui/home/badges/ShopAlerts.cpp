#include "ShopAlerts.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "home/products/ProductsManager.h"

namespace game {

void ShopBtnAlertController::Init() { productsManager = &Service<ProductsManager>(); }

const ProductsManager& ShopBtnAlertController::Products() {
    if (!productsManager) Init();
    return *productsManager;
}

void ShopBtnAlertController::RefreshIndicator() { ShowCount(Products().GetNewUnlockedProductsQuantity()); }

void ShopBtnAlertController::ShowCount(int quantity) {
    if (quantity > 0) ShowAlert(quantity);
    else HideAlert();
}

void ShopBtnAlertController::ShowAlert(int quantity) {
    if (quantityUnlockedText) quantityUnlockedText->text = ToText(quantity);
    ShowAlert();
}

void ShopBtnAlertController::RefreshWhenDeselected() {
    if (auto* tab = Host().Find<Tappable>()) Keep(tab->OnDeselected.Subscribe([this] { RefreshIndicator(); }));
}

void AreasTabAlertController::RefreshIndicator() { ShowCount(Products().GetNumberOfProductsInAreasNotSeen()); }

void CategoryItemsAlertController::RefreshIndicator() {
    auto& products = Products();
    auto& category = *categoryRequirementsConfig;
    if (products.CategoryHasFullyViewed(category)) return HideAlert();
    ShowCount(products.GetProductsUnlockedQuantityByCategory(category) -
              products.ProductsViewedQuantityByCategory(category));
}

void SingleItemAlertController::Initialize(const ProductInfo* product) {
    productInfo = product;
    Init();
    RefreshIndicator();
}

void SingleItemAlertController::RefreshIndicator() {
    unlockedAlertIcon->Active(productInfo && Products().IsProductNew(*productInfo));
}

void CategoryShopButton::OnFrame() { animator->SetBool("Selected", selected); }

}    // namespace game
