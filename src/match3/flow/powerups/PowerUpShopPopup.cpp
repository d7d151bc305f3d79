#include "PowerUpShopPopup.h"

#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/home/counters/UICoinsController.h"

namespace game {

void PowerUpShopPopup::Initialize(const PowerUpPackage& package, bool discount) {
    Initialize();
    powerUpPackage = package;
    premiumCoinsController->Init();
    premiumCoinsController->SetDiscountStatus(discount);
    UpdateUI();
}

void PowerUpShopPopup::UpdateUI() {
    if (!powerUpPackage) return;
    quantityLabel->text = Format(quantityFormat, powerUpPackage->productReceived.quantity);
    costLabel->text = std::to_string(powerUpPackage->cost.hardCoins);
    if (auto* info = powerUpInfoList->GetPowerUpInfo(powerUpPackage->powerUpType)) {
        powerUpDescriptionLabel->text = Translate(info->description);
        powerUpImage->sprite = info->iconImage;
    }
}

void PowerUpShopPopup::Buy() {
    Close([this, package = powerUpPackage.value()] { OnBuy.Raise(package); });
}

}    // namespace game
