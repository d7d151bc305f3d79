#include "LossStates.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "data/LevelGame.h"
#include "level/Blackboard.h"
#include "liveops/events/SinglePlayerEventsService.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/ContinueOffer.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/presentation/popups/LeavingPopups.h"
#include "match3/presentation/popups/LevelFailedPopup.h"
#include "match3/presentation/popups/OutOfMovesPopup.h"
#include "services/analytics/QuitGameLevelSaver.h"
#include "services/analytics/VantorAnalyticsManagerService.h"
#include "services/economy/BoostersService.h"
#include "services/economy/LivesManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfig.h"
#include "ui/popups/lives/NoMoreLivesPopup.h"

namespace game {

using QuittingReason = QuittingGameState::QuittingReason;

// ---- Out of moves

void OutOfMovesState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    auto offer = ContinueOffer::Current();
    if (!offer.Helps()) return GameFsm().GoToLoseState();
    losses = Events().GetLossesToShow();
    lossAversionPanelsShown = 0;
    QuitGameLevelSaver::SaveEvent(CurrentLevelInfo(), true);

    auto& popup = PopUpManager::Instance()->PreloadPopUp<OutOfMovesPopup>(PopUpType::OutOfMoves);
    outOfMovesPopup = &popup;
    listening += popup.OnContinue.Subscribe(this, &OutOfMovesState::OnContinueHandler);
    listening += popup.OnExit.Subscribe(this, &OutOfMovesState::OnExitHandler);
    popup.SetupPopup(offer.extraMoves, offer.specialTile, offer.price, !IsLifeAtStake(), HaveGemsDiscount());
    PopUpManager::Instance()->Show(PopUpType::OutOfMoves, false);
}

void OutOfMovesState::OnContinueHandler() {
    auto offer = ContinueOffer::Current();
    GameFsm().ContinueLevel(offer.extraMoves, offer.specialTile, offer.price);
}

void OutOfMovesState::OnExitHandler() {
    constexpr int mostPanels = 2;
    int panel = lossAversionPanelsShown++;
    if (panel >= mostPanels) ExitDefinitely();
    else if (panel < std::ssize(losses)) outOfMovesPopup->AddLossAversionInfo(losses[panel]);
    else if (panel == std::ssize(losses) && IsLifeAtStake()) outOfMovesPopup->AddInfoOfLosingLife();
    else ExitDefinitely();
}

void OutOfMovesState::ExitDefinitely() {
    listening = {};
    listening += outOfMovesPopup->OnHeartAnimationEnds.Subscribe(&GameFsm(), &GameFSM::GoToLoseState);
    outOfMovesPopup->ShowHeartBreaking();
}

// ---- Another try

LevelFailedPopup& LevelFailedState::PrepareLevelFailedPopup(bool hasFailed) {
    auto& popup = PopUpManager::Instance()->PreloadPopUp<LevelFailedPopup>(PopUpType::LevelFailed);
    auto* goals = Blackboard::Instance()->GetWincondition(CurrentLevel());
    popup.winCondition = goals ? goals->FindBelow<AbstractWinCondition>() : nullptr;
    auto& boosters = Service<BoostersService>();
    listening += popup.OnBuyBooster.Subscribe(&GameFsm(), &GameFSM::BuyBooster);
    listening += popup.OnSelectBoosterHandler.Subscribe(&boosters, &BoostersService::SwapSelectedBooster);
    popup.InitializeBoosterManager(boosters);
    popup.SetupLevelGame(CurrentLevel(), Logic().IsEndlessMode(), hasFailed);
    return popup;
}

void LoseState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    if (!std::exchange(isSettled, true)) Settle();    // a shop leads back here
    auto& popup = PrepareLevelFailedPopup(true);
    listening += popup.OnRetry.Subscribe(&GameFsm(), &GameFSM::RetryLevel);
    listening += popup.OnExit.Subscribe([this] { GameFsm().GoToQuittingState(QuittingReason::LevelLost); });
    PopUpManager::Instance()->Show(PopUpType::LevelFailed, false);
}

void LoseState::Settle() {
    Events().LevelLost();
    ReportLoss(CurrentLevelInfo().terminationReason == NameOf(LevelTerminationReasonType::RetryLevel));
    Service<VantorAnalyticsManagerService>().LevelFail(CurrentLevelInfo());
    if (SpendLife("LOSE_")) GrantSafeZoneLives();
}

// In the first levels nobody is to be stopped by a lack of lives.
void LoseState::GrantSafeZoneLives() const {
    if (CurrentLevel().id > GameConfig().safeZoneMinLevel || Lives().GetLives() > 1) return;
    Progress().AddInfiniteLivesMinutes(GameConfig().safeZoneMinutesInfiniteLifes);
    Progress().Save();
}

void NoMoreLivesInGameState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    if (HasLifeComeBack()) return GameFsm().RetryLevel();    // while the player was in the gem shop
    auto& popup = PopUpManager::Instance()->PreloadPopUp<NoMoreLivesPopup>(PopUpType::NoMoreLives);
    listening += popup.OnBuy.Subscribe(this, &NoMoreLivesInGameState::OnBuyLives);
    listening += popup.OnCancel.Subscribe([this] {    // the popup also cancels itself, when the next life is there
        if (HasLifeComeBack()) GameFsm().RetryLevel();
        else GameFsm().GoToQuittingState(QuittingReason::DoNotButMoreLives);
    });
    popup.SetupPopup({.quantityLives = Lives().MaxRechargeableLives(),
                      .priceLives = GameConfig().costBuyLives,
                      .discount = HaveGemsDiscount(),
                      .livesRegenerationMinutes = Lives().LivesRegenerationMinutes(),
                      .elapsedLiveRegenerationSeconds = Lives().ElapsedLiveRegenerationSeconds(),
                      .currentPremiumCoins = Progress().PremiumCoins(),
                      .isGameState = true});
    PopUpManager::Instance()->Show(PopUpType::NoMoreLives, false);
}

bool NoMoreLivesInGameState::HasLifeComeBack() {
    Lives().RefreshLives();
    return Lives().CanPlay();
}

void NoMoreLivesInGameState::OnBuyLives() {
    GameFsm().BuyLivesInGame(Lives().MaxRechargeableLives(), GameConfig().costBuyLives);
}

// ---- Giving up for another try

void RetryLevelState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    if (HasMoved()) AskToGiveUp();
    else OfferFreeRetry();
}

void RetryLevelState::AskToGiveUp() {
    auto& popup = PopUpManager::Instance()->PreloadPopUp<RetryLevelPopup>(PopUpType::RetryLevel);
    bool isLastLife = Lives().GetLives() <= 0 && CurrentLevel().id > GameConfig().safeZoneMinLevel;
    popup.SetPopup(!IsLifeAtStake(), isLastLife, Events().GetLossesToShow());
    listening += popup.OnCancel.Subscribe(&GameFsm(), &GameFSM::GoToCurrentlyPlayingState);
    listening += popup.OnRetryLevel.Subscribe([this] {
        CurrentLevelInfo().terminationReason = NameOf(LevelTerminationReasonType::RetryLevel);
        GameFsm().GoToLoseState();
    });
    PopUpManager::Instance()->Show(PopUpType::RetryLevel, false);
}

void RetryLevelState::OfferFreeRetry() {
    auto& popup = PrepareLevelFailedPopup(false);
    listening += popup.OnRetry.Subscribe(this, &RetryLevelState::RetryForFree);
    listening += popup.OnExit.Subscribe(&GameFsm(), &GameFSM::GoToCurrentlyPlayingState);
    PopUpManager::Instance()->Show(PopUpType::LevelFailed, false);
}

void RetryLevelState::RetryForFree() {
    ReportLoss(true);
    Service<VantorAnalyticsManagerService>().LevelFail(CurrentLevelInfo());
    GameFsm().RetryLevel();
}

}    // namespace game
