#include "ShopPopup.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "home/products/ProductsManager.h"
#include "ui/home/badges/ShopAlerts.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/popups/yardshop/ShelvingsContent.h"
#include "ui/popups/yardshop/ShelvingsManager.h"
#include "ui/popups/yardshop/ShopItem2D.h"

namespace game {

void ShopPopup::Initialize() {
    BasePopup::Initialize();
    listening.Disconnect();
    for (auto& shelves : {genericShelvingsManager, areaShelvingsManager}) {
        listening +=
            shelves->OnItemTappedHandler.Subscribe([this](const ProductInfo& product) { ShowProductInfo(product); });
        listening += shelves->OnItemShowedHandler.Subscribe(this, &ShopPopup::UpdateProductViewed);
        shelves->HideUnlocksAtLevel();
    }
    listening += genericItemsTab->AddListener([this] { ShowItems(false, false); });
    listening += areaItemsTab->AddListener([this] { ShowItems(true, false); });
    ShowItems(areaShelvingsManager->Host().IsActive(), true);
    exitButton->Host().Active(true);

    uiCoinsController->Init();
    auto refresh = [](ShopBtnAlertController& badge) {
        badge.Init();
        badge.RefreshIndicator();
    };
    for (auto& badge : categoryItemsAlertControllers) refresh(*badge);
    refresh(*areasTabAlertControllers);
}

void ShopPopup::InitializeShelvingsManager() {
    if (std::exchange(shelvesInitialized, true)) return;
    genericShelvingsManager->Initialize();
    areaShelvingsManager->Initialize();
}

void ShopPopup::Exit() {
    listening.Disconnect();
    if (Host().IsActive() && !uIManager->IsClosing()) Close();
}

void ShopPopup::OnBackKey() {
    if (exitButton->Host().IsActive() && !HomeTutorialManager->IsTutorialActive()) Exit();
}

// ---- Tabs

void ShopPopup::ShowItems(bool area, bool withoutEffect) {
    genericShelvingsManager->Host().Active(!area);
    areaShelvingsManager->Host().Active(area);
    areaShelvingsManager->HideUnlocksAtLevel();
    ShowTab(*genericItemsTab, !area);
    ShowTab(*areaItemsTab, area);
    if (!withoutEffect) PostSound("UiTapBasic");
}

// The chosen tab lies over the other: by their order, as a sorting of their own would lift them above later popups.
void ShopPopup::ShowTab(Button& tab, bool isSelected) const {
    auto& face = tab.Host();
    face.Need<Image>().sprite = isSelected ? selectedItemsSprite : unselectedItemsSprite;
    if (!isSelected) face.SiblingIndex(0);
    float scale = isSelected ? 1 : unselectedTabScale;
    face.LocalScale({scale, scale, 1});
}

// ---- Products

void ShopPopup::ShowProductInfo(const ProductInfo& product) { ShowProductInfo(product, product.productBaseTier); }

void ShopPopup::ShowProductInfo(const ProductInfo& product, int tier) {
    UpdateProductViewed(product.id);
    OnShowProductInfoShopPopup.Raise(product, tier);
}

void ShopPopup::UpdateProductViewed(int productId) { Service<ProductsManager>().UpdateViewedProduct(productId); }

// ---- For the tutorial

ShelvingsManager& ShopPopup::GenericShelvingsManager() const { return *genericShelvingsManager; }

SceneObject* ShopPopup::GetDogHouseElement() const {
    auto& shelf = *genericShelvingsManager->categoriesList.front().shelvingContent;
    auto* card = shelf.Host().FindBelow<ShopItem2D>();
    return card ? &card->Host() : nullptr;
}

void ShopPopup::DisableExitButton() { exitButton->Host().Active(false); }

}    // namespace game
