#pragma once

#include "app/popups/BasePopup.h"

namespace engine {
class Button;
class Image;
class Label;
}    // namespace engine

namespace game {

class BuilderElement;
struct ProductInfo;

// Says that the coins aren't enough, and offers a level to earn some. However it is left, it closes; it never cancels.
class NeedMoreCoinsPopup : public BasePopup {
public:
    void PlayNextLevel();

    Event<> OnPlayNextLevel;    // at once, as it begins to close

    void OnBackKey() override { Close(); }
};

// Asks before the game is left.
class QuitGameConfirmationPopup : public BasePopup {
public:
    void Initialize() override;
    void ButtonExitGamePressed();
    void KeepPlaying() { Close(); }

    Ref<Button> buttonKeepPlaying, buttonExitGame;

    void OnBackKey() override { Close(); }
};

// Asks the player to rate the game, or to say what could be better.
class RateAppPopup : public BasePopup {
public:
    void Rate();
    void Opinion();

    Event<> OnRate, OnOpinion;    // once the popup has closed

    void OnBackKey() override { Cancel(); }
};

// Shows what the sale of an object of the yard brings and costs.
class SellBuilderElementPopup : public BasePopup {
public:
    void Init(BuilderElement& element, const ProductInfo& product, float sellPercent);
    void SellConfirm();

    Event<BuilderElement&> OnSellConfirm;    // once the popup has closed

    Ref<Label> sellPrice, happinessLabel;
    Ref<Image> productImage;

    void OnBackKey() override { Cancel(); }

private:
    Ref<BuilderElement> builderElement;
};

// Says that the gem shop is closed.
class HardCoinsShopDisabledPopup : public BasePopup {};

}    // namespace game
