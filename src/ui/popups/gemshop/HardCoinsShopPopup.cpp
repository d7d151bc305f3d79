#include "HardCoinsShopPopup.h"

#include "data/Bundle.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/popups/gemshop/GenericHardCoinShop.h"
#include "ui/popups/gemshop/HardCoinsShopDiscountController.h"
#include "ui/popups/gemshop/ShopItems.h"
#include "ui/popups/gemshop/ShopShelves.h"

namespace game {

void HardCoinsShopPopup::Init(GenericHardCoinShop* hardCoinShop, bool discount) {
    Initialize();
    genericHardCoinShop = hardCoinShop;
    hasChosen = false;
    uiCoinsController->Init();
    uiCoinsController->SetDiscountStatus(discount);
    saleBanner->ReadSale();
    saleEnd = saleBanner->OnSaleEnded.Subscribe(this, &HardCoinsShopPopup::EndSale);
}

void HardCoinsShopPopup::EndSale() {
    uiCoinsController->SetDiscountStatus(false);
    for (auto* item : Host().FindAllBelow<PackItemInfo>()) item->ShowDiscount();
    for (auto* item : Host().FindAllBelow<UniqueItemInfo>()) item->ShowDiscount();
}

void HardCoinsShopPopup::Exit() {
    Close([this] { OnExit.Raise(); });
}

// ---- The items

void HardCoinsShopPopup::SetupPopupBundles(std::span<Bundle* const> bundles, bool showMore) {
    RemoveBundles();
    for (auto* bundle : bundles) SetupBundleByType(*bundle);
    if (showMore) AddShowMoreButton();
    canvas->UpdateNow();
    shelves->Restock(!showMore);
}

void HardCoinsShopPopup::RemoveBundles() {
    for (auto& layout : {bigLayout, smallLayout}) layout->DestroyChildrenNow();
}

void HardCoinsShopPopup::SetupBundleByType(const Bundle& bundle) {
    auto choose = [this](const Bundle& chosen) { OnBuyHCShopItemHandler(chosen); };
    if (bundle.ProductReceivedList().size() > 1) {
        Copy(*bigItemShop, bigLayout.Get()).Need<PackItemInfo>().Init(bundle, choose);
    } else {
        auto& item = Copy(*smallItemShop, smallLayout.Get()).Need<HardCoinsShopItem>();
        item.SetupLabels(bundle);
        Keep(item.OnBuyHcShopItem.Subscribe(choose));
    }
}

void HardCoinsShopPopup::AddShowMoreButton() {
    auto& card = Copy(*viewMorePrefab, smallLayout.Get()).Need<ShowMoreShop>();
    auto text = Translate("ShowMoreGemShopKeyId");
    for (std::size_t at; (at = text.find("\\n")) != text.npos;) text.replace(at, 2, "\n");
    card.showMoreText->text = std::move(text);
    card.openExtendedButton->AddListener(*this, &HardCoinsShopPopup::ShowMore);
}

void HardCoinsShopPopup::ShowMore() {
    shelves->Clear([this] {
        if (genericHardCoinShop) genericHardCoinShop->ShowExtendedShop();
    });
}

void HardCoinsShopPopup::OnBuyHCShopItemHandler(const Bundle& bundle) {
    if (!std::exchange(hasChosen, true)) OnSomeItemBought.Raise(bundle);
}

// ---- Scrolling

void HardCoinsShopPopup::ActivateScrollRect() {
    scrollRect->Enabled(true);
    scrollRect->content->Host().LocalPosition({contentSizeToCoverWholeShop, 0, 0});
}

void HardCoinsShopPopup::DeactivateScrollRect() {
    scrollRect->Enabled(false);
    scrollRect->content->AnchoredPosition({});
}

void HardCoinsShopPopup::ResetScrollPosition() { scrollRect->content->Host().LocalPosition({}); }

}    // namespace game
