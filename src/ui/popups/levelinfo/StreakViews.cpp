#include "StreakViews.h"

#include "data/Streak.h"
#include "engine/base/Strings.h"

namespace game {

void StreakBarController::Initialize(int currentValue, int currentMaximumValue) {
    quantityText->text = ToText(currentValue);
    maximumQuantityText->text = Format("/{0}", currentMaximumValue);
    fillImage->fillAmount = static_cast<float>(currentValue) / static_cast<float>(std::max(currentMaximumValue, 1));
}

void StreakViewManager::Init(const StreakSpriteViewData& data) {
    streakBarController->Host().Active(true);
    if (const Sprite* picture = data.spriteToShow) SetSprite(picture);
    SetQuantity(data.currentStreakNumber, data.maximumStreakNumber);
    AddSubscription();
}

void StreakViewManager::Deactivate() {
    streakBarController->Host().Active(false);
    infoButton->RemoveListener(*this, &StreakViewManager::InfoButtonPressed);
}

void StreakInfoWindowPopup::Initialize() {
    BasePopup::Initialize();
    for (auto& button : {exitButton, playButton}) button->AddListener(*this, &StreakInfoWindowPopup::CancelPopup);
    for (int step = 0; auto& item : streakItemViews) item->SetMarkerStatus(step++ < currentStreakNumber);
}

}    // namespace game
