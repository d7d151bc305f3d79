#pragma once

#include "app/popups/BasePopup.h"
#include "data/OfferPacks.h"

#include <vector>

namespace engine {
class Image;
class Label;
}    // namespace engine

namespace game {

class PopupTimer;

// The card of an offer pack. It tells its opener when the player takes the bundle, and stays open; when the time is up
// it cancels itself.
//
//     popup.Initialize(pack);
//     PopUpManager::Instance()->Show(type, false);
//     popup.StartTimer();
class PackInfoPopUp : public BasePopup {
public:
    using BasePopup::Initialize;
    void Initialize(const InitialPackViewData& pack);
    void StartTimer();
    void SetTitleText(const std::string& text);
    void BuyProduct();

    Event<const Bundle&> OnBuyProduct;    // at most once in an opening

    Ref<Label> title, titleBackground, discountText;
    Ref<PopupTimer> timer;
    Ref<Label> description;    // may be none
    std::string discountLocKey = "DiscountTextKeyId";

    void OnBackKey() override { Cancel(); }

protected:
    virtual void SetProductInfo() = 0;
    virtual void SetDecoration() {}

    InitialPackViewData currentInitialPackViewData;
    const Bundle* currentBundle = nullptr;

private:
    bool isTaken = false;
};

// For any bundle: its gems, a view for each of its other products, and the pack's own pictures.
class ContainerPackInfoPopup : public PackInfoPopUp {
public:
    void ClearList();

    Ref<SceneObject> container;
    Ref<Label> gemsQuantity;    // its parent is hidden for a bundle without gems
    Vector3 scaleToOverridePrefabs{1, 1, 1};
    Ref<Image> illustration, leftDeco, rightDeco, bottomLeftDeco, bottomRightDeco;    // each may be none

protected:
    void SetProductInfo() override;
    void SetDecoration() override;
};

// Laid out for one bundle: only the quantities are filled in.
class NiceToMeetYouPackInfoPopup : public PackInfoPopUp {
public:
    struct ProductText {
        ProductReceivedType productReceivedType{};
        BoosterType boosterType{};
        PowerUpType powerupType{};
        Ref<Label> productText;
    };
    std::vector<ProductText> productTextList;

protected:
    void SetProductInfo() override;
};

}    // namespace game
