#pragma once

#include "app/popups/BasePopup.h"
#include "data/PowerUpInfo.h"

namespace engine {
class Image;
class Label;
}    // namespace engine

namespace game {

class UIPremiumCoinsController;

// Offers charges of a power-up for gems.
class PowerUpShopPopup : public BasePopup {
public:
    using BasePopup::Initialize;
    void Initialize(const PowerUpPackage& package, bool discount);
    void Buy();

    Event<const PowerUpPackage&> OnBuy;    // when it has closed

    std::string quantityFormat = "<size=48>x</size>{0}";
    Ref<Image> powerUpImage;
    Ref<Label> powerUpDescriptionLabel, quantityLabel, costLabel;
    Ref<UIPremiumCoinsController> premiumCoinsController;
    const PowerUpInfoList* powerUpInfoList = nullptr;

    void OnEnable() override { UpdateUI(); }
    void OnBackKey() override { Cancel(); }

private:
    void UpdateUI();

    std::optional<PowerUpPackage> powerUpPackage;
};

}    // namespace game
