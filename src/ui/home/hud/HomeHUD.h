#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Passes on what the player presses on the yard's screen. What comes of it is for the home's states to decide.
class HomeHUD : public Component {
public:
    void Init() {}

    void PlayLevel(int level) { OnPlayLevel.Raise(level); }
    void UnlockLevel(int level) { OnUnlockLevel.Raise(level); }
    void PlayNextLevel() { OnPlayNextLevel.Raise(); }
    void BtnHomePlay() { OnBtnHomePlay.Raise(); }
    void OpenShop() { OnOpenShop.Raise(); }
    void OpenAdoptDogList() { OnOpenAdoptDogList.Raise(); }
    void SearchDog() { OnSearchDog.Raise(); }
    void ShowAchievementsPopup() { OnShowAchievements.Raise(); }
    void ShowSettings() { OnSettings.Raise(); }
    void ShowNeedMoreCoinsPanel() { OnNeedMoreCoinsPanel.Raise(); }
    void BuyPremiumCoins() { OnBuyPremiumCoins.Raise(); }
    void BuyMoreLives() { OnBuyMoreLives.Raise(); }
    void HappinessBarTap() { OnHappinessBarTap.Raise(); }
    void MicroQuestBarTap() { OnMicroQuestBarTap.Raise(); }
    void ShowQuitConfirmationPopup() { OnShowQuitConfirmationPopup.Raise(); }
    void BlackStripesSkip() { OnSkipBlackStripes.Raise(); }

    Event<int> OnPlayLevel, OnUnlockLevel;
    Event<> OnPlayNextLevel, OnBtnHomePlay;
    Event<> OnOpenShop, OnOpenAdoptDogList, OnSearchDog, OnShowAchievements, OnSettings;
    Event<> OnNeedMoreCoinsPanel, OnBuyPremiumCoins, OnBuyMoreLives, OnHappinessBarTap, OnMicroQuestBarTap;
    Event<> OnShowQuitConfirmationPopup, OnSkipBlackStripes, OnShowSinglePlayerEventUI;
};

}    // namespace game
