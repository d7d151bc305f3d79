#include "SplashFSM.h"

#include "app/overlay/FadeService.h"
#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "data/DogTypes.h"
#include "data/WaglyConstants.h"
#include "engine/base/Preferences.h"
#include "engine/motion/Tween.h"
#include "services/analytics/AnalyticsService.h"
#include "services/analytics/StartReports.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/economy/HappinessManagerService.h"
#include "services/online/GoogleLoginManagerService.h"
#include "services/save/CloudCopy.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

static constexpr double secondsToFadeOut = 0.6;

// ---- Waiting for the player

static bool IsNewPlayer() { return The<Preferences>().GetInt(WaglyConstants::PLAYER_HAS_STARTED_NEW_GAME) == 1; }

// Play waits until the first scene is chosen. For new players it also waits for the cloud, which may hold their yard.
static bool HasToWait() {
    return !GameSessionData::Find()->LoadingAsyncOperation || (IsNewPlayer() && The<CloudCopy>().IsComparing());
}

void SplashWaitState::Enter(const Parameters& parameters) {
    FSMState::Enter(parameters);
    PostSound("PlayMusicSplash");
    isPlayPressed = false;
    The<CloudCopy>().TryAgain();    // or one failed comparison would let a new device begin a new yard
    auto& splash = static_cast<SplashFSM&>(*fsm);
    auto& presenter = *splash.canvasSplashPresenter;
    presenter.Init();
    requests += presenter.OnPlayRequest.Subscribe([this, &splash] {
        requests.Disconnect();
        isPlayPressed = true;
        if (auto& cloud = The<CloudCopy>(); IsNewPlayer() && !cloud.IsSettled()) cloud.LookAgain();
        if (HasToWait()) splash.canvasLoadingPresenter->SetStatusLoadingScreen(true);
    });
    requests += presenter.OnSignInRequest.Subscribe([this, &splash] { ChangeState(&splash.loginSocialState); });
}

void SplashWaitState::Exit(FSMState* nextState) {
    requests.Disconnect();
    FSMState::Exit(nextState);
}

void SplashWaitState::Update() {
    auto& splash = static_cast<SplashFSM&>(*fsm);
    if (hasGone) return;    // from now on comparisons are left to the yard
    if (The<CloudCopy>().HasToAsk()) return splash.ChangeToConflictState(true);
    if (!isPlayPressed || HasToWait()) return;
    hasGone = true;
    splash.GoToPlay();
}

// ---- Going on to play

// Reports what a new player begins with as earned, once.
static void RecordInitialCurrencies(const SavegameManagerService& progress) {
    if (!IsNewPlayer()) return;
    auto& analytics = Service<AnalyticsService>().Analytics();
    auto source = [](ItemCollectedSource value) { return std::string(NameOf(value)); };
    analytics.RecordEvent(AnalyticEvents::EarnCoins(progress.Coins(), source(ItemCollectedSource::INITIAL_COINS)));
    analytics.RecordEvent(AnalyticEvents::EarnGems(progress.PremiumCoins(), source(ItemCollectedSource::INITIAL_GEMS)));
    analytics.RecordEvent(AnalyticEvents::EarnEnergy(progress.Lives(), source(ItemCollectedSource::INITIAL_ENERGY)));
    The<Preferences>().SetInt(WaglyConstants::PLAYER_HAS_STARTED_NEW_GAME, 0);
}

// Who is spared the first tutorial has what it leads to: some coins, and a dog.
static void CompleteFirstTutorial(SavegameManagerService& progress) {
    auto& tutorials = Service<HomeTutorialManager>();
    if (tutorials.IsTutorialCompleted(HomeTutorialName::AdoptDogTutorial)) return;
    SavedTogether start(progress);
    tutorials.SaveTutorialAsCompleted(HomeTutorialName::AdoptDogTutorial);
    progress.Coins() = WaglyConstants::COINS_REMAINING_AFTER_ADOPT_FIRST_DOG;
    HomeTutorialManager::ResetEarlyGame();

    auto& happiness = Service<HappinessManagerService>();
    happiness.IncreaseHappinessTireJump();
    auto& dogs = Service<DogsDataManagerService>();
    auto* dog = dogs.GetDog(DogType::Labrador);
    auto adopted = dogs.StartDogAdoption(*dog, dogs.initialDogName);
    happiness.AddHappiness(dog->happiness, adopted);
    progress.Save();
    tutorials.SendFTUEsOfHomeTutorial(HomeTutorialName::AdoptDogTutorial);
}

static void PrepareToChangeScene() {
    KillAllTweens();
    if (auto* camera = Camera::Main()) camera->Host().Active(false);
    auto& session = *GameSessionData::Find();
    session.LoadingAsyncOperation->allowActivation = true;
    session.previousSceneType = SceneType::SplashScene;
    The<Preferences>().SetInt(WaglyConstants::SAVEGAME_JUST_CREATED, 0);
    Service<SavegameManagerService>().Save();
}

void SplashFSM::GoToPlay() {
    auto& progress = Service<SavegameManagerService>();
    RecordInitialCurrencies(progress);
    auto& session = *GameSessionData::Find();
    if (std::exchange(session.SkippedFirstTutorial, false)) CompleteFirstTutorial(progress);
    RecordLandmark("FirstPressedPlay");
    Service<IFadeService>().FadeOut(secondsToFadeOut, PrepareToChangeScene);
}

// ---- The machine

void SplashFSM::OnCreate() {
    Owner = this;
    AddFSMState(splashWaitState);
    AddFSMState(loginSocialState);
    AddFSMState(conflictAndRestartGameState);
}

void SplashFSM::ChangeToConflictState(bool afterRecoverFocus) {
    ChangeState(&conflictAndRestartGameState,
                Parameters{{ConflictAndRestartGameState::Params::ComeAfterRecoveringFocus, afterRecoverFocus}});
}

void SplashFSM::OnFocus(bool gained) {
    if (gained) {
        CheckAccountAfterFocus();    // the wait state sees to the comparison
        if (Service<GoogleLoginManagerService>().Authenticated()) LogInfo("SplashFSM Focus recovered");
        return;
    }
    Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::UserAction("lost_focus"));
    LogInfo("SplashFSM Focus lost");
}

}    // namespace game
