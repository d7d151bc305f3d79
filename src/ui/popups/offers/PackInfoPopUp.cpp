#include "PackInfoPopUp.h"

#include "app/popups/GameDataGetterManager.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/popups/offers/OfferTexts.h"
#include "ui/popups/offers/PackItemUtils.h"
#include "ui/popups/PopupTimer.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

namespace game {

void PackInfoPopUp::Initialize(const InitialPackViewData& pack) {
    Initialize();
    currentInitialPackViewData = pack;
    currentBundle = pack.bundle;
    isTaken = false;
    SetTitleText(Translate(currentBundle->nameKey));
    discountText->text = DiscountText(currentBundle->discount, discountLocKey);
    if (description) description->text = Translate(pack.descriptionKey);
    SetProductInfo();
    SetDecoration();
}

void PackInfoPopUp::SetTitleText(const std::string& text) { title->text = titleBackground->text = text; }

void PackInfoPopUp::BuyProduct() {
    if (!std::exchange(isTaken, true)) OnBuyProduct.Raise(*currentBundle);
}

void PackInfoPopUp::StartTimer() {
    timer->Init(currentInitialPackViewData.timeData);
    timer->CancelAtEnd(*this);
}

// ---- The card for any bundle

void ContainerPackInfoPopup::ClearList() { container->DestroyChildrenNow(); }

void ContainerPackInfoPopup::SetProductInfo() {
    ClearList();
    auto& gems = *gemsQuantity->Host().Parent();
    gems.Active(false);
    std::vector<ProductReceived> others;
    for (auto& product : currentBundle->ProductReceivedList()) {
        if (product.productReceivedType == ProductReceivedType::PremiumCoins) {
            gemsQuantity->text = ToText(product.quantity);
            gems.Active(true);
        } else others.push_back(product);
    }
    PackItemUtils::InitContent(others, *container, *GameDataGetterManager);
    for (auto* view : container->FindAllBelow<ProductReceivedItemView>()) {
        view->OverrideScale = scaleToOverridePrefabs;
        view->ApplyScale();
    }
}

void ContainerPackInfoPopup::SetDecoration() {
    auto show = [](const Ref<Image>& image, const Sprite* sprite) {
        if (!image) return;
        image->sprite = sprite;
        image->Host().Active(sprite != nullptr);
    };
    auto& pack = currentInitialPackViewData;
    show(illustration, pack.illustraton);
    show(leftDeco, pack.leftDeco);
    show(rightDeco, pack.rightDeco);
    show(bottomLeftDeco, pack.bottomLeftDeco);
    show(bottomRightDeco, pack.bottomRightDeco);
}

// ---- The card that is laid out for one bundle

static std::string QuantityOnPackCard(const NiceToMeetYouPackInfoPopup::ProductText& place,
                                      const ProductReceived& product) {
    if (product.productReceivedType != place.productReceivedType) return {};
    switch (product.productReceivedType) {
    case ProductReceivedType::PremiumCoins: return ToText(product.quantity);
    case ProductReceivedType::InfiniteMinuteLife: return Format("{0}m", product.quantity);
    case ProductReceivedType::Booster:
        return product.boosterType == place.boosterType ? Format("x{0}", product.quantity) : "";
    case ProductReceivedType::PowerUp:
        return product.powerupType == place.powerupType ? Format("x{0}", product.quantity) : "";
    default: return {};
    }
}

void NiceToMeetYouPackInfoPopup::SetProductInfo() {
    for (auto& place : productTextList) {
        place.productText->text.clear();
        for (auto& product : currentBundle->ProductReceivedList())
            if (auto text = QuantityOnPackCard(place, product); !text.empty()) place.productText->text = text;
    }
}

}    // namespace game
