#pragma once

#include "app/popups/BasePopup.h"
#include "data/BoosterInfo.h"

namespace engine {
class Image;
class Label;
}    // namespace engine

namespace game {

class UIPremiumCoinsController;

// Offers a package of one booster for gems. Its opener takes the gems and gives the boosters.
class BoosterShopPopup : public BasePopup {
public:
    // In place of Initialize. With the season pass, the package's boosters are multiplied by passMultiplier.
    void SetPopup(const BoosterPackage& package, bool discount, int passMultiplier);
    void Buy();
    void OnBackKey() override { Cancel(); }

    Event<const BoosterPackage&> OnBuy;    // when it has closed

    const BoosterInfoList* boosterInfoList = nullptr;
    std::string quantityPattern = "<size=48>x</size>{0}";
    Ref<UIPremiumCoinsController> premiumCoinsController;
    Ref<Image> boosterImage;
    Ref<Label> nameLabel, descriptionLabel, quantityLabel, prizeLabel;
    Ref<SceneObject> waglyPassMultiplier;
    Ref<Label> quantityLabelMultiplied;

private:
    BoosterPackage boosterPackage;
};

}    // namespace game
