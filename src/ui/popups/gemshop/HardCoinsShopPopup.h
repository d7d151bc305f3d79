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
    static constexpr float contentSizeToCoverWholeShop = 1300;    // the x from which all bundles slide in

    void Init(GenericHardCoinShop* hardCoinShop, bool discount);
    void SetupPopupBundles(std::span<Bundle* const> bundles, bool showMore);

    void ActivateScrollRect();
    void DeactivateScrollRect();
    void ResetScrollPosition();

    void Exit();
    void OnBackKey() override { Exit(); }

    Event<const Bundle&> OnSomeItemBought;    // at most once after each Init
    Event<> OnExit;                           // when it has closed

    Template bigItemShop, smallItemShop, viewMorePrefab;
    Ref<SceneObject> bigLayout, smallLayout;
    Ref<ScrollView> scrollRect;
    Ref<ShopShelves> shelves;
    Ref<UIPremiumCoinsController> uiCoinsController;
    Ref<HardCoinsShopDiscountController> saleBanner;
    GenericHardCoinShop* genericHardCoinShop = nullptr;    // the popup's opener; null when it is done with the popup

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
