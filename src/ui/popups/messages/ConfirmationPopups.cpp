#include "ConfirmationPopups.h"

#include "data/ProductInfo.h"
#include "engine/base/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/builder/elements/BuilderElement.h"
#include "platform/Device.h"
#include "services/save/Savegame.h"

namespace game {

void NeedMoreCoinsPopup::PlayNextLevel() {
    Close();
    OnPlayNextLevel.Raise();
}

void QuitGameConfirmationPopup::Initialize() {
    BasePopup::Initialize();
    buttonExitGame->AddListener(*this, &QuitGameConfirmationPopup::ButtonExitGamePressed);
    buttonKeepPlaying->AddListener(*this, &QuitGameConfirmationPopup::KeepPlaying);
}

void QuitGameConfirmationPopup::ButtonExitGamePressed() {
    Close();
    The<platform::Device>().system.Quit();
}

void RateAppPopup::Rate() {
    Close([this] { OnRate.Raise(); });
}

void RateAppPopup::Opinion() {
    Close([this] { OnOpinion.Raise(); });
}

void SellBuilderElementPopup::Init(BuilderElement& element, const ProductInfo& product, float sellPercent) {
    Initialize();
    builderElement = &element;
    sellPrice->text = Format("+ {0}", product.GetSellPrice(sellPercent));
    happinessLabel->text = Format("- {0}", product.happinessGain);
    auto& saved = element.ElementInfo.SavegameRef;
    productImage->sprite = product.GetProductSkin(saved ? saved->tier : product.productBaseTier).shopGameObject;
}

void SellBuilderElementPopup::SellConfirm() {
    Close([this] {
        if (builderElement) OnSellConfirm.Raise(*builderElement);
        else OnCancel.Raise();
    });
}

}    // namespace game
