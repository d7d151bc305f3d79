#include "ProductInfoPopup.h"

#include "app/tutorials/HomeTutorialManager.h"
#include "data/ProductInfo.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/builder/elements/BuilderElement.h"

namespace game {

static const ProductSkin* SkinOf(const ProductInfo* product, int tier) {
    return product && !product->productSkins.empty() ? &product->GetProductSkin(tier) : nullptr;
}

void ProductInfoPopup::Clear() {
    for (auto& label : {prodName, prodDescription, prodHappiness, prodPrice, dimensions})
        if (label) label->text.clear();
    skinContainer->Enabled(false);
}

void ProductInfoPopup::Initialize() {
    BasePopup::Initialize();
    Clear();
    buyButton->AddListener(*this, &ProductInfoPopup::Buy);
    overlayButton->AddListener(*this, &ProductInfoPopup::Exit);
    overlayButton->Enabled(true);

    auto* skin = SkinOf(productInfo, tier);
    const Sprite* picture = skin ? static_cast<const Sprite*>(skin->shopGameObject) : nullptr;
    if (!picture) return;
    if (SceneObject* inYard = skin->yardGameObject)
        if (auto* element = inYard->Find<BuilderElement>())
            dimensions->text = Format("{0} X {1}", element->Dimensions().x, element->Dimensions().y);
    skinContainer->sprite = picture;
    skinContainer->Enabled(true);
    prodName->text = Translate(productInfo->productNameLanguageKey);
    if (prodDescription) prodDescription->text = Translate(productInfo->productDescriptionLanguageKey);
    prodHappiness->text = Format("+{0}", productInfo->happinessGain);
    prodPrice->text = ToText(productInfo->productPrice);
}

void ProductInfoPopup::Buy() {
    auto* skin = SkinOf(productInfo, tier);
    if (skin && skin->yardGameObject) OnBuyCollectableInfoPopup.Raise(*productInfo, skin->tier);
}

void ProductInfoPopup::Exit() {
    Close([this] { OnCloseCollectableInfoPopup.Raise(); });
}

void ProductInfoPopup::Close(std::function<void()> action) {
    DeactivateButtons();
    BasePopup::Close(std::move(action));
}

void ProductInfoPopup::OnBackKey() {
    if (!HomeTutorialManager->IsTutorialActive()) Exit();
}

void ProductInfoPopup::DisableOverlay() { overlayButton->Enabled(false); }

}    // namespace game
