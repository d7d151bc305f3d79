#include "ShopItems.h"

#include "app/popups/GameDataGetterManager.h"
#include "app/services/ServiceLocator.h"
#include "data/Bundle.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "services/shop/ShopSale.h"
#include "ui/popups/offers/OfferTexts.h"
#include "ui/popups/offers/PackItemUtils.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

namespace game {

// ---- Big items

void PackItemInfo::OnCreate() { priceButton->AddListener(*this, &PackItemInfo::Buy); }

void PackItemInfo::Init(const Bundle& bundle, std::function<void(const Bundle&)> onBuy) {
    bundleInfo = &bundle;
    onBuyItem = std::move(onBuy);

    spriteLabel->sprite = bundle.bundleIcon;
    spriteLabel->OwnArea().Size(bundle.spriteInfoOverride.size);
    spriteLabel->OwnArea().AnchoredPosition(bundle.spriteInfoOverride.position);
    title->text = Translate(GemShopCategory + "/" + bundle.nameKey);

    auto& products = bundle.ProductReceivedList();
    gemProductReceivedItemView->Host().Active(
        std::ranges::count(products, ProductReceivedType::PremiumCoins, &ProductReceived::productReceivedType) > 0);
    PackItemUtils::InitContent(products, *contentParent, Service<GameDataGetterManager>(),
                               gemProductReceivedItemView.Get());
    // More than three products fill two lines evenly.
    int views = static_cast<int>(contentParent->Children().size());
    contentParent->Need<Layout>().columns = views > 3 ? (views + 1) / 2 : 3;

    packBG->sprite = bundle.isSpecialPackBundle ? specialPackBG : normalPackBG;
    ShowDiscount();
}

void PackItemInfo::ShowDiscount() {
    bool isSpecial = bundleInfo->isSpecialPackBundle;
    discount->Active(isSpecial || ShopSale::IsRunning());
    discountText->text = DiscountText(isSpecial ? bundleInfo->discount : ShopSale::Discount(), discountLocKey);
}

void PackItemInfo::SetButtonStatus(bool interactable) { priceButton->interactable = interactable; }

void PackItemInfo::Buy() {
    if (onBuyItem) onBuyItem(*bundleInfo);
}

// ---- Small items

void UniqueItemInfo::Init(const Bundle& bundle) {
    bundleInfo = &bundle;
    quantityLabel->text = ToText(bundle.ProductReceivedList().front().quantity);
    title->text = Translate(ShopCategory + "/" + bundle.nameKey);
    iconLabel->sprite = bundle.bundleIcon;
    ShowDiscount();
}

void UniqueItemInfo::ShowDiscount() {
    discount->Active(ShopSale::IsRunning());
    discountText->text = DiscountText(ShopSale::Discount(), discountLocKey);
}

void HardCoinsShopItem::SetupLabels(const Bundle& bundle) {
    bool hasProduct = !bundle.ProductReceivedList().empty();
    uniqueInfo->Host().Active(hasProduct);
    if (!hasProduct) return;
    uniqueInfo->Init(bundle);
    choice = uniqueInfo->OnBuyGemItem.Subscribe(this, &HardCoinsShopItem::OnBuyGemItemHandler);
}

}    // namespace game
