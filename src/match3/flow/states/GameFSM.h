#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "match3/flow/boosters/TileDelivery.h"
#include "match3/flow/states/CurrentlyPlayingState.h"
#include "match3/flow/states/ExitStates.h"
#include "match3/flow/states/LossStates.h"
#include "match3/flow/states/PlacingTilesInDebugState.h"
#include "match3/flow/states/ShopStates.h"
#include "match3/flow/states/StartStates.h"
#include "match3/flow/states/WinStates.h"

namespace game {

class BH_BGsController;
class BH_BoardCameraController;
class BH_FinalEndlessModeViewController;
class BH_FinalPartyController;
class BH_PowerUpsViewController;
class BoosterController;
class GameHUD;
class GameStatsCollector;
class GameUIController;
class InGameTutorialController;
class InitializeGameInAnyScene;
class StreakPrizesInstantiationController;
class TilePlayerInput;
class UnlockedDogPartyController;
struct Cost;
struct Dog;
struct IncrementDestroyedElementsByRainbowEffectEvent;

// Leads through one attempt at a level; a retry loads the scene anew.
//
//     loading > start > tutorial > boosters > streak prizes > play
//     play > (online score >) win > quitting
//     play > out of moves > play, or loss > (no lives >) a retry, or quitting
//     play > settings, exit, retry, shops > back
class GameFSM : public FSM {
public:
    // ---- Going on to another state
    void GoToInGameTutorialState() { ChangeState(&inGameTutorialState); }
    void GoToExecuteBoosterState() { ChangeState(&executeBoosterState); }
    void GoToExecuteStreakPrizesState() { ChangeState(&executeStreakPrizeState); }
    void GoToCurrentlyPlayingState() { ChangeState(&currentlyPlayingState); }
    void GoToSaveProgressionOnlineModeWinState() { ChangeState(&saveProgressionOnlineModeState); }
    void GoToNormalModeWinState() { ChangeState(&normalModeWinState); }
    void GoToEndlessModeWinState() { ChangeState(&endlessModeWinState); }
    void GoToOutOfMovesState() { ChangeState(&outOfMovesState); }
    void GoToLoseState() { ChangeState(&loseState); }
    void GoToSettingsState() { ChangeState(&settingsState); }
    void GoToRetryState() { ChangeState(&retryLevelState); }
    void GoToConfirmationExitLevelState() { ChangeState(&exitLevelConfirmationState); }
    void GoToQuitLevelState() { ChangeState(&exitLevelState); }
    void GoToQuittingState(QuittingGameState::QuittingReason reason);
    void GoToPlaceTilesState(SceneObject& tilesContainer, Button& placingTileDebugButton);    // for developers

    // ---- What costs something. Who can't pay comes to the gem shop, or is offered lives.
    void RetryLevel();    // with the boosters that are chosen
    void BuyLivesInGame(int livesQuant, const Cost& livesPrice);
    void ContinueLevel(int extraMoves, TileType specialTile, int extraMovesPrice);    // seconds under a time limit
    void ShowBuyPowerShop(PowerUpType powerUpType);
    void BuyBooster(BoosterType boosterType);

    // ---- For the states
    void ArmFirstMoveCharge();    // once; the first move outside a tutorial then takes a life
    bool HasMoved() const { return hasMoved; }
    // Call when the level is won or left: leaving the app no longer counts as a retry, and continues are cheap again.
    void EndAttempt();
    void InitializeDogPartyController(const Dog& dog);
    void ActivateDogPartyController();

    void IncrementDestroyedElementsByRainbowEffect(const IncrementDestroyedElementsByRainbowEffectEvent& event);

    // ---- What the scene sets
    Ref<InitializeGameInAnyScene> initializeGameInAnyScene;    // starts the game where the scene is opened by itself
    Ref<BH_BoardCameraController> bhBoardCameraController;
    Ref<BH_BGsController> bhBGsController;
    Ref<GameUIController> gameUIController;
    Ref<GameStatsCollector> gameStatsCollector;
    Ref<TilePlayerInput> tilePlayerInput;
    Ref<InGameTutorialController> gameTutorialController;
    Ref<BoosterController> boosterController;
    Ref<StreakPrizesInstantiationController> streakPrizesInstantiationController;
    Ref<BH_PowerUpsViewController> powerUpsViewController;
    Ref<BH_FinalPartyController> finalPartyController;
    Ref<BH_FinalEndlessModeViewController> endlessModeViewController;
    Template unlockedDogParty;

    // ---- This attempt
    const LevelGame* currentLevel = nullptr;
    Ref<GameHUD> gameHUD;
    const Dog* dogUnlocked = nullptr;    // by winning this level
    Ref<game::UnlockedDogPartyController> UnlockedDogPartyController;

    TileDelivery delivery;    // of boosters and prizes: one tap hurries both

    LoadingState loadingState;
    StartingLevelState startLevel;
    CurrentlyPlayingState currentlyPlayingState;
    SettingsState settingsState;
    PlaygroundHardCoinsShopState playgroundHardCoinsShopState;
    LoseState loseState;
    SaveProgressionOnlineModeState saveProgressionOnlineModeState;
    NormalWinState normalModeWinState;
    EndlessModeWinState endlessModeWinState;
    OutOfMovesState outOfMovesState;
    QuittingGameState quittingGameState;
    RetryLevelState retryLevelState;
    ExitLevelState exitLevelState;
    ExitLevelConfirmation exitLevelConfirmationState;
    NoMoreLivesInGameState noMoreLivesState;
    InGameTutorialState inGameTutorialState;
    BuyPowerUpShopState buyPowerUpShopState;
    ExecuteBoosterState executeBoosterState;
    ExecuteStreakPrizeState executeStreakPrizeState;
    GameBoosterShopState boosterShopState;
    PlacingTilesInDebugState placingTilesDebug;

    void OnStart() override;
    void OnFrame() override;
    void OnFocus(bool gained) override;

private:
    void AddStates();
    void InitializeFSM();
    void AddSoundReactions();
    void FirstMoveHandler();
    void GoToGemShop(PlaygroundHardCoinsShopState::ShopType shopType);
    void UncountAbsence();

    Connection firstMove;
    bool isChargeArmed = false;
    bool hasMoved = false;            // outside a tutorial
    bool isAbsenceCounted = false;    // as a retry, in case the player never comes back
    bool isAttemptOver = false;
};

}    // namespace game
