#include "BoosterShopPopup.h"

#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/home/counters/UICoinsController.h"

namespace game {

void BoosterShopPopup::SetPopup(const BoosterPackage& package, bool discount, int passMultiplier) {
    Initialize();
    boosterPackage = package;

    auto* boosterInfo = boosterInfoList->GetBoosterInfo(package.boosterType);
    nameLabel->text = boosterInfo ? Translate(boosterInfo->name) : "";
    descriptionLabel->text = boosterInfo ? Translate(boosterInfo->description) : "";
    boosterImage->Enabled(boosterInfo != nullptr);
    if (boosterInfo) boosterImage->sprite = boosterInfo->icon;

    int quantity = package.productReceived.quantity;
    quantityLabel->text = Format(quantityPattern, quantity);
    quantityLabelMultiplied->text = Format("x{0}", passMultiplier * quantity);
    waglyPassMultiplier->Active(passMultiplier != 1);

    prizeLabel->text = ToText(package.cost.hardCoins);
    premiumCoinsController->Init();
    premiumCoinsController->SetDiscountStatus(discount);
}

void BoosterShopPopup::Buy() {
    Close([this, package = boosterPackage] { OnBuy.Raise(package); });
}

}    // namespace game
