#pragma once

#include "app/popups/BasePopup.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

// How the win streak is shown before a level.
namespace game {

struct StreakSpriteViewData;

class StreakBarController : public Component {
public:
    void Initialize(int currentValue, int currentMaximumValue);

    Ref<Label> quantityText, maximumQuantityText;
    Ref<Image> fillImage;
};

// The picture of the streak, how far it has come, and a button that asks what it is about.
class StreakViewManager : public Component {
public:
    void Init(const StreakSpriteViewData& data);
    void Deactivate();    // there is no streak for this player
    void SetSprite(const Sprite* picture) { image->sprite = picture; }
    void SetQuantity(int quantity, int maximum) { streakBarController->Initialize(quantity, maximum); }
    void AddSubscription() { infoButton->AddListener(*this, &StreakViewManager::InfoButtonPressed); }
    void InfoButtonPressed() { OnInfoButtonPressed.Raise(); }

    Event<> OnInfoButtonPressed;

    Ref<Image> image;
    Ref<Button> infoButton;
    Ref<StreakBarController> streakBarController;

    void OnDisable() override { infoButton->RemoveListener(*this, &StreakViewManager::InfoButtonPressed); }
};

class StreakItemView : public Component {
public:
    void SetMarkerStatus(bool isMarked) { markerImage->Host().Active(isMarked); }
    void SetSprite(const Sprite* picture) { image->sprite = picture; }

    Ref<Image> image, markerImage;
};

// Explains the streak, with its steps marked as far as the player has come. Its opener closes it.
class StreakInfoWindowPopup : public BasePopup {
public:
    void SetUpPopup(int streakNumber) { currentStreakNumber = streakNumber; }    // before Initialize
    void Initialize() override;
    void CancelPopup() { OnInfoPopupClosed.Raise(); }

    Event<> OnInfoPopupClosed;

    Ref<Button> exitButton, playButton;
    std::vector<Ref<StreakItemView>> streakItemViews;

    void OnBackKey() override { CancelPopup(); }

private:
    int currentStreakNumber = 0;
};

}    // namespace game
