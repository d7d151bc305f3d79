#pragma once

#include "app/popups/BasePopup.h"

namespace engine {
class Button;
class Image;
class Label;
}    // namespace engine

namespace game {

struct ProductInfo;

// A product for the yard from close by, with the button that buys it. Its opener closes it after a purchase.
class ProductInfoPopup : public BasePopup {
public:
    void Initialize() override;
    void Buy();
    void Exit();
    void DisableOverlay();    // a tap beside it no longer closes it, until the next Initialize
    Button* BuyButton() const { return buyButton.Get(); }

    using BasePopup::Close;
    void Close(std::function<void()> action) override;
    void OnBackKey() override;
    void OnEnable() override { ActivateButtons(); }

    Event<> OnCloseCollectableInfoPopup;                         // when the player has closed it
    Event<const ProductInfo&, int> OnBuyCollectableInfoPopup;    // with the tier

    // Both are set before Initialize.
    int tier = 1;
    const ProductInfo* productInfo = nullptr;

    Ref<Label> prodName, prodDescription, prodHappiness, prodPrice, dimensions;    // the description may be none
    Ref<Image> skinContainer, overlayImage;
    Ref<Button> buyButton, overlayButton;

private:
    void Clear();
};

}    // namespace game
