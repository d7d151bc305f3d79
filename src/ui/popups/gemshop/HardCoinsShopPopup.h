#pragma once

#include "app/popups/BasePopup.h"
#include "data/AssetReferences.h"

#include <span>

namespace engine {
class ScrollView;
}

namespace game {

class GenericHardCoinShop;
class HardCoinsShopDiscountController;
class ShopShelves;
class UIPremiumCoinsController;
struct Bundle;

// The gem shop: big items for bundles of several products, small ones for the rest. It begins with a few of them and a
// card that brings all, which are then scrolled sideways.
class HardCoinsShopPopup : public BasePopup {
public:
    static constexpr float contentSizeToCoverWholeShop = 1300;    // from where all bundles slide in

    void Init(GenericHardCoinShop* hardCoinShop, bool discount);
    void SetupPopupBundles(std::span<Bundle* const> bundles, bool showMore);

    void ActivateScrollRect();
    void DeactivateScrollRect();
    void ResetScrollPosition();

    void Exit();
    void OnBackKey() override { Exit(); }

    Event<const Bundle&> OnSomeItemBought;    // once after each Init
    Event<> OnExit;                           // when it has closed

    Template bigItemShop, smallItemShop, viewMorePrefab;
    Ref<SceneObject> bigLayout, smallLayout;
    Ref<ScrollView> scrollRect;
    Ref<ShopShelves> shelves;
    Ref<UIPremiumCoinsController> uiCoinsController;
    Ref<HardCoinsShopDiscountController> saleBanner;
    GenericHardCoinShop* genericHardCoinShop = nullptr;    // which sets this to null when its visit ends

private:
    void RemoveBundles();
    void SetupBundleByType(const Bundle& bundle);
    void AddShowMoreButton();
    void OnBuyHCShopItemHandler(const Bundle& bundle);
    void ShowMore();
    void EndSale();

    bool hasChosen = false;
    Connection saleEnd;
};

}    // namespace game
