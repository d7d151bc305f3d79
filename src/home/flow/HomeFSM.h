#pragma once

#include "data/DogTypes.h"
#include "data/HomeTutorials.h"
#include "data/RewardTypes.h"
#include "home/flow/building/BuilderBuyState.h"
#include "home/flow/building/BuilderModeState.h"
#include "home/flow/building/ZoneStates.h"
#include "home/flow/events/CheckButtonsState.h"
#include "home/flow/events/JourneyStates.h"
#include "home/flow/events/MicroQuestStates.h"
#include "home/flow/events/PassStates.h"
#include "home/flow/events/RoadMapStates.h"
#include "home/flow/shopping/AdoptDogsState.h"
#include "home/flow/shopping/GemStates.h"
#include "home/flow/shopping/OfferStates.h"
#include "home/flow/shopping/ShopState.h"
#include "home/flow/states/AchievementStates.h"
#include "home/flow/states/ArrivalStates.h"
#include "home/flow/states/BrowsingState.h"
#include "home/flow/states/CheckStates.h"
#include "home/flow/states/HomeAccountStates.h"
#include "home/flow/states/LevelStates.h"
#include "home/flow/states/TrailStates.h"
#include "home/flow/tournament/TournamentStates.h"
#include "home/flow/tutorials/HomeTutorialState.h"
#include "ui/events/journey/LevelQuestEventView.h"
#include "ui/events/pass/WaglyPassLiveOpButton.h"

namespace game {

class BuilderController;
class BuilderInputController;
class ContextualMenuBuyController;
class ContextualMenuController;
class DogMovementInputController;
class DogsController;
class GeneratorTrailsSelector;
class GridZoneController;
class HomeHUD;
class HomeUIController;
class InitializeGameInAnyScene;
class NavMeshController;
class NewCircuitController;
class VirtualCameraSelector;
class YardLoader;
class YardLoading;
struct InitialPackViewData;

// Leads through one visit to the yard. An arrival walks through a queue of states, each of which looks at one thing and
// asks for the next, until the player is free to browse. From there the buttons and the states themselves use the
// operations below; every visit ends in the quitting state.
class HomeFSM : public FSM {
public:
    // Goes on behind the last place that the queue has reached, whatever states came between. It ends at browsing.
    void ChangeToNextState() override;

    // ---- Into a level, and out of the yard
    void PlayNextLevel();
    void PlayLevel(int levelId);
    void LoadLevel(int level, const std::vector<BoosterType>& boosterTypeList);
    void UnlockLevel(int level);    // for developers
    void Reload() { Quit(QuittingHomeState::NextState::HomeState); }
    void GoToSplashState() { Quit(QuittingHomeState::NextState::SplashState); }
    void NoMoreLives() { ChangeState(&noMoreLivesState); }

    // ---- Shopping
    void OpenShop() { ChangeState(&shopState); }
    void OpenNeedMoreCoinsPanel() { ChangeState(&needMoreCoinsState); }
    void BuyPremiumCoins() { ChangeState(&hardCoinsShopState); }
    void ShowBoosterShopState(BoosterType boosterType);
    void OpenInitialPackInfo(std::shared_ptr<InitialPackViewData> pack);

    // ---- New dogs. One that is given by its breed is adopted first, for nothing.
    void OpenAdoptDogsList() { ChangeState(&adoptDogState); }
    void AddNewDog(DogType adoptedDogType, bool addHappiness, std::function<void()> afterwards = {});
    void AddNewDog(std::shared_ptr<AdoptedDog> adoptedDog, bool addHappiness, std::function<void()> afterwards = {});
    void AddNewDogAndTierUpHappiness(std::shared_ptr<AdoptedDog> adoptedDog);
    void AddLastNewDogInFirstTutorial() { ChangeState(&adoptFirstDogToYardState); }

    // ---- Building. Nothing is edited while a product is being bought.
    void AddNewProduct(const ProductInfo& product, std::optional<GridPosition> specificGridPosition = {});
    void AddNewProductAndTierUpHappiness(BuilderElement& element);
    void BuilderItemSelected(BuilderElement& element) { Edit(BuilderModeState::Actions::Modify, element); }
    void RotateBuilderElement(BuilderElement& element) { Edit(BuilderModeState::Actions::Rotate, element); }
    void SellBuilderElement(BuilderElement& element) { Edit(BuilderModeState::Actions::Sell, element); }
    void KeepBuilderElement(BuilderElement& element) { Edit(BuilderModeState::Actions::Keep, element); }

    // ---- The screen
    void HideHomeUI(bool fast, bool cinematicBlackStripes) const;
    void ShowHomeUI(bool cinematicBlackStripes) const;
    void ShowHappinessBar() const;
    void ShowExitGamePanel();
    void ShowAchievements(bool showInfoPopupAtStart);
    void ChangeToShowRewardTrailsState(BaseTrailsState::Action actionAfterState);    // of the session's prizes

    // ---- Tutorials
    void ChangeToTutorialState() { ChangeState(&homeTutorialState); }
    void GoToTutorialStateLoadingTutorial(HomeTutorialName tutorialName);    // whether it is due or not
    void ShowEndlessModeInfoPopup() { PlayNextLevel(); }

    // ---- Live events
    void OpenLevelEventQuestInfo(JourneyView journey) { ChangeToShowLevelQuestStateFromTutorial(journey, false); }
    void ChangeToShowLevelQuestStateFromTutorial(JourneyView journey, bool openInfoPopup);
    void ShowWaglyPassLiveOp(WaglyPassView pass, bool openInfoPopup = false);
    void ChangeToCheckWaglyPassLiveOpState(BaseHomeState* stateToGoAfter, bool cameFromPass);
    void ShowRoadMap() { ChangeState(&showRoadMapState); }
    void ChangeToCheckRoadMapLiveOpState() { ChangeState(&roadMapCheckState); }
    void ChangeToUpdateQuantitiesOfMicroQuest() { ChangeState(&updateQuantitiesElementMicroQuestState); }
    void ShowMicroQuestInfoRewardsPopup() { ChangeState(&showMicroQuestInfoRewardsState); }

    // ---- The tournament
    void ShowMulticolorInfoPopup();    // how it is played, and then the offer to join
    void ChangeToShowJoinToTournamentState() { ChangeState(&showJoinTournamentPopupState); }
    void ChangeToShowLeaderboardState() { ChangeState(&showLeaderboardState); }

    // ---- The account
    void Settings() { ChangeState(&homeSettingsState); }
    void ChangeToConflictStateFromBrowsing() { CompareWithCloud(true); }
    void ChangeToConflictStateByLoginInInSettings() { CompareWithCloud(false); }

    // ---- What the scene sets
    Ref<InitializeGameInAnyScene> initializeGameInAnyScene;    // starts the game where the yard is opened by itself
    Ref<DogsController> dogsController;
    Ref<BuilderController> builderController;
    Ref<NewCircuitController> newCircuitController;
    Ref<BuilderInputController> builderInputController;
    Ref<DogMovementInputController> dogMovementInputController;
    Ref<NavMeshController> navMeshController;
    Ref<VirtualCameraSelector> virtualCameraSelector;
    Ref<GridZoneController> gridZoneController;
    Ref<YardLoading> yardLoading;
    Ref<HomeUIController> homeUIController;
    Ref<HomeHUD> homeHUD;
    Ref<GeneratorTrailsSelector> generatorTrailsSelector;
    Ref<ContextualMenuController> contextualMenuController;
    Ref<ContextualMenuBuyController> contextualMenuBuyController;

    game::YardLoader& YardLoader() const;

    // ---- The states
    GardenLoadingState gardenLoadingState;
    IntroGardenState introGardenState;
    SendPendingEventState sendPendingEventState;
    CheckDailyRewardState checkDailyRewardState;
    UpdateGameRewardState updateRewardState;
    AchievementsCheckState achievementsCheckState;
    RateAppState rateAppState;
    EventEnableCloudPopUp eventEnableCloudPopUpState;
    ShowLevelRewardsTrailsState showLevelRewardsTrailsState;
    BrowsingState browsingState;
    ShowRewardsTrailsState showRewardsTrailsState;
    ShowAchievementsPopupState showAchievementsPopupState;

    ShopState shopState;
    NeedMoreCoinsState needMoreCoinsState;
    BoosterShopState boosterShopState;
    HomeHardCoinsShopState hardCoinsShopState;
    InitialPacksCheckState initialPacksCheckState;
    ShowInitialPackState showInitialPackState;

    AdoptDogsState adoptDogState;
    AddDogToYardState addDogsToYardState;
    AddFirstDogToYardState adoptFirstDogToYardState;
    AddNewDogInBackgroundWithActionAtTheEndState addNewDogInBackgroundWithActionAtTheEndState;

    BuilderBuyState builderBuyState;
    BuilderModeState builderState;
    GetHappinessAndTierUpHappinessLevelState getHappinessAndTierUpHappinessLevelState;
    GridAreaUnlockState gridAreaUnlockState;

    HomeTutorialState homeTutorialState;

    CheckButtonsState checkButtonsState;
    LevelQuestEventCheckState levelQuestEventCheckState;
    ShowLevelQuestEventState showLevelQuestEventState;
    WaglyPassLiveOpCheckState waglyPassLiveOpCheckState;
    ShowWaglyPassLiveOpState showWaglyPassLiveOpState;
    RoadMapCheckState roadMapCheckState;
    ShowRoadMapState showRoadMapState;

    MicroQuestEventCheckState microQuestEventCheckState;
    UpdateQuantitiesElementMicroQuestState updateQuantitiesElementMicroQuestState;
    RedeemMicroQuestPrizesState redeemMicroQuestPrizes;
    RedeemMicroQuestPrizesStateInBackground redeemMicroQuestPrizesInBackgroundState;
    ShowMicroQuestInfoRewardsState showMicroQuestInfoRewardsState;

    LoadTournamentDataState loadTournamentDataState;
    CheckStatusOnlineModeLeaderboardCountdownState checkStatusOnlineModeLeaderboardCountdownState;
    ShowJoinTournamentPopupState showJoinTournamentPopupState;
    ShowStartingDududodizuVivoPopupState showStartingDududodizuVivoPopupState;
    ShowLeaderboardState showLeaderboardState;

    LevelInfoState levelInfoState;
    EndlessModeLevelInfoState endlessModeLevelInfoState;
    NoMoreLivesState noMoreLivesState;
    QuittingHomeState quittingHomeState;

    HomeSettingsState homeSettingsState;
    HomeLoginSocialState homeLoginSocialState;
    HomeLogoutState logoutState;
    HomeConflictAndRestartGameState homeConflictAndRestartGameState;

    void OnStart() override;
    void OnFocus(bool gained) override;

private:
    void ContinueLoading();
    void AddStates();
    void InitializeFSM();
    void InitListeners();
    static int GetRandomLevel();    // of the endless mode; 0 when it has none
    void Edit(BuilderModeState::Actions action, BuilderElement& element);
    void Quit(QuittingHomeState::NextState nextState);
    void CompareWithCloud(bool comesAfterRecoveringFocus);

    std::vector<FSMState*> statesQueue;
    int currentIndexQueue = -1;
};

}    // namespace game
