#pragma once

#include "app/popups/BasePopup.h"
#include "data/RewardTypes.h"

namespace engine {
class Label;
}

namespace game {

class AbstractWinCondition;
class BoostersService;
class BoosterViewManager;
class LeaderboardListLoader;
class MicroQuestViewFacade;
class StreakViewManager;
class WinConditionController;
struct BaseLevelInfoPopupData;
struct LevelGame;
struct LevelInfoPopupData;

// What the player sees before a level: its goals, and the boosters to take along.
//
//     popup.WinCondition = goal;
//     popup.InitializeBoosterManager(boosters);
//     popup.SetUpPopup(data);
class BaseLevelInfoPopup : public BasePopup {
public:
    void InitializeBoosterManager(BoostersService& boostersService);

    void Play();
    void Cancel() override;    // not before a level whose id is below BlockLevelInfoCloseUntil

    Event<> OnPlay;    // this event and the next are raised once the popup has closed
    Event<BoosterType> OnBuyBooster;
    Event<BoosterType> OnSelectBoosterHandler;    // chosen, or put back: the opener tells the service

    Ref<AbstractWinCondition> WinCondition;
    const game::LevelGame* LevelGame = nullptr;
    int BlockLevelInfoCloseUntil = 0;

    Ref<BoosterViewManager> boosterViewManager;
    Ref<WinConditionController> winConditionController;
    Ref<MicroQuestViewFacade> microQuestBarFacade;
    Ref<LeaderboardListLoader> leaderboardListLoader;
    Ref<SceneObject> microquestBar, leaderboardBackground;
    Ref<SceneObject> title, smallTitle;    // smallTitle replaces title, to leave room for a micro-quest's bar

    void OnBackKey() override;
    void OnDisable() override;

protected:
    void SetUpPopup(const BaseLevelInfoPopupData& data);    // called by the SetUpPopup of each kind of popup

private:
    Connection purchases, selections;
};

// Before a level of the campaign, with the win streak and the extra moves of the season pass.
class LevelInfoPopup : public BaseLevelInfoPopup {
public:
    void SetUpPopup(const LevelInfoPopupData& data);

    void StreakInfoButtonPressed();
    void AddSubscriptionOfInfoButton();
    void ShowExtraMovesInfo();

    Ref<Label> levelTitle, smallLevelTitle, extraMovementsWaglyPassText;
    Ref<SceneObject> exitButton, extraMovesWaglyPass, extraMovesInfo;
    Ref<StreakViewManager> streakViewManager;
    float hideExtraMovesInfoTime = 2;    // in seconds

    void OnDisable() override;

private:
    void CancelStreakInfoWindow();

    int currentStreakNumber = 0;
    bool infoStreakPopupIsShowed = false;
    Connection infoRequests, infoEnd;
    RoutineHandle hiding;
};

}    // namespace game
