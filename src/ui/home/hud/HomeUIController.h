#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Button;
class Camera;
class Canvas;
class Group;
class Sprite;
}    // namespace engine

namespace game {

class DogBtnAlertController;
class GameLevelButton;
class HomeHUD;
class InitialPackUIController;
class OnlineModeCountdownController;
class OnlineModeJoinButtonController;
class RoadMapUIController;
class ShopBtnAlertController;
class UICoinsController;
class UIHappinesController;
class UILevelQuestEventController;
class UILivesController;
class UIPremiumCoinsController;
class UISetupSchematicsController;
class UnlocksAtLevelMessage;
class WaglyPassLiveOpUIController;
struct OnLiveAddedEvent;
struct UpdateCoinsWithAmountByTrailsEvent;
struct UpdatePremiumCoinsWithAmountByTrailsEvent;

// The screen above the yard. It fills its counters and badges, comes and goes as the home's states ask, and is hidden
// until the first of them does.
class HomeUIController : public Component {
public:
    void Init();    // once, when the services are there
    void InitializeUI();
    void UpdateAlerts();

    // ---- Showing and hiding the screen
    void ShowHome(bool cinematicBlackStripes);
    void HideHome(bool fast, bool cinematicBlackStripes);
    bool HomeIsShown() const { return homeIsShown; }
    void WaitUntilInitialized(std::function<void()> handler);
    void WaitWhileHomeShown(std::function<void()> handler);    // runs the handler once the screen is fully shown
    void RaiseOnUIShown();    // this and the next are called by the screen's animations
    void RaiseOnUIHidden();

    Event<> OnUIHomeShown, OnUIHomeHidden;

    // ---- Cinematics
    void RemoveBlackStripes();
    void ShowSkip();
    void HideSkip();
    void DisableSkipButton();    // for good

    // ---- Over a locked zone: one message at a time
    void ShowUnlocksAtLevel(int level);
    void ShowComingSoonMessage();

    // ---- Buttons, badges and counters
    void AnimatePlayButton(float delaySeconds);
    void BlockBackButton() { backButtonAllowed = false; }
    void AllowBackButton() { backButtonAllowed = true; }
    void SetDogsUnlocked(int newUnlockedDogsQuantity);
    void RecalculateShopAlertQuantityAfterClosingShop();
    void OverrideCoins(int coins);
    void KeepUpTournamentButton();    // with the player's part in the tournament
    void ReorganizeRightButtons();    // each event's button keeps its first place for the whole run of the game

    // ---- For developers
    void SetUIStatus(bool status);
    void EnableWaglyPassDebugButtons() { OnWaglyPassDebugButtonsEnabled.Raise(); }

    Event<> OnWaglyPassDebugButtonsEnabled;

    // ---- Answers to the channels of GameEvents.h
    void InitializeFromEvent();
    void OnLiveAdded(const OnLiveAddedEvent& event);
    void UpdateLivesTime();
    void RemoveTournamentButton();
    void UpdateCoinsWithAmount(const UpdateCoinsWithAmountByTrailsEvent& event);
    void UpdatePremiumCoinsWithAmount(const UpdatePremiumCoinsWithAmountByTrailsEvent& event);

    // ---- What the scene sets
    Ref<Canvas> canvas;
    Ref<Camera> baseCamera;    // of the interface: it never moves
    Ref<HomeHUD> homeHUD;

    Ref<Button> settingsBtn, playButton;
    Ref<GameLevelButton> gameLevelButton;
    Ref<UICoinsController> normalCoinsController;
    Ref<UIPremiumCoinsController> gemCoinsCoinsController;
    Ref<UIHappinesController> uiHappinessController;
    Ref<UILivesController> uiLivesController;
    Ref<ShopBtnAlertController> shopBtnAlertController;
    Ref<DogBtnAlertController> dogBtnAlertController;
    Ref<UISetupSchematicsController> uIAchievementsController;
    std::vector<Ref<SceneObject>> hideUIElements;    // until the first level is won
    std::vector<Ref<SceneObject>> buttonsUI;         // what SetUIStatus switches

    // The places of the live events: a column along either edge, and room for a bar in the middle below the counters.
    Ref<SceneObject> buttonsRight, buttonsLeft, eventBarPlace;
    Ref<InitialPackUIController> initialPackUIController;
    Ref<UILevelQuestEventController> levelQuestEventController;
    Ref<OnlineModeCountdownController> onlineModeCountdownController;
    Ref<OnlineModeJoinButtonController> onlineModeJoinButtonController;
    Ref<RoadMapUIController> roadMapUIController;
    Ref<WaglyPassLiveOpUIController> waglyPassLiveOpUIController;

    Ref<Animator> blackStripesAnimator;
    Ref<Group> skipButton;
    Ref<SceneObject> skipPlace;    // lies above "Play", and takes the taps that come too late for the button
    Ref<UnlocksAtLevelMessage> unlocksAtLevelMessage;    // the pattern, which may be inactive
    Ref<SceneObject> unlocksAtLevelMessageContainer;

    void OnCreate() override;
    void OnFrame() override;

private:
    Routine WaitFor(std::function<bool()> condition, std::function<void()> handler);
    TweenPlan FadeSkip(float from, float to, double seconds);
    void ShowZoneMessage(std::string text, bool showHappinessIcon, const Sprite* zoneIcon);

    Ref<Animator> animator;
    Ref<UnlocksAtLevelMessage> shownMessage;
    Tween skipFade;
    bool initialized = false, homeIsShown = false, backButtonAllowed = true;
};

}    // namespace game
