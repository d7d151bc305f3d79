#include "StartStates.h"

#include "app/overlay/FadeService.h"
#include "app/overlay/LoadingFXController.h"
#include "app/services/ServiceLocator.h"
#include "data/Dog.h"
#include "data/LevelGame.h"
#include "engine/base/Strings.h"
#include "liveops/events/SinglePlayerEventsService.h"
#include "liveops/streak/StreakEventService.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/flow/boosters/BoosterController.h"
#include "match3/flow/boosters/GenericBoosterEffect.h"
#include "match3/flow/boosters/StreakPrizesInstantiationController.h"
#include "match3/flow/briefing/BriefingController.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/logic/Match3Utils.h"
#include "match3/flow/powerups/BH_PowerUpsViewController.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/flow/tutorial/InGameTutorialController.h"
#include "services/analytics/AnalyticEvents.h"
#include "services/analytics/QuitGameLevelSaver.h"
#include "services/analytics/StartReports.h"
#include "services/analytics/VantorAnalyticsManagerService.h"
#include "services/config/RemoteConfigManager.h"
#include "services/economy/BoostersService.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

// ---- The start of the level

void LoadingState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    Service<IFadeService>().Hide();
    ChangeState(&GameFsm().startLevel);
}

void StartingLevelState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    BlockTileTap();
    GameFsm().powerUpsViewController->DisableButtonsAtStart();
    listening += Match3BoardGameLogic::OnStartGame.Subscribe(this, &StartingLevelState::HandleOnStartGame);
    LoadingFXController::Instance()->ShowLoading(LoadingType::entering);

    auto& dogs = Service<DogsDataManagerService>().dogsList->dogs;
    auto unlocked = std::ranges::find_if(
        dogs, [&](const Dog* dog) { return dog->unlocksAtLevel == CurrentLevel().id && dog->visibleInMap; });
    if (unlocked != dogs.end()) GameFsm().InitializeDogPartyController(**unlocked);
}

void StartingLevelState::HandleOnStartGame() {
    Events().LevelStarted();
    Record(AnalyticEvents::LevelStart(CurrentLevelInfo()));
    RecordLandmark(Format("LevelStarted_{0}", Session().CurrentLevel));
    QuitGameLevelSaver::SaveEvent(CurrentLevelInfo(), false);
    Service<VantorAnalyticsManagerService>().LevelStart();
    listening += BriefingWinConditionAnimatorBehaviour::OnBriefingFinished.Subscribe(&GameFsm(),
                                                                                     &GameFSM::GoToInGameTutorialState);
}

// ---- The tutorial

static std::string TextOf(const InGameTutorialConfig& tutorial) { return std::string(NameOf(tutorial.tutorialName)); }

static bool IsSwitchedOff(const InGameTutorialConfig& tutorial) {
    return tutorial.SkipTutorial || (tutorial.hasToCheckRemoteConfig &&
                                     !Service<RemoteConfigManager>().GetBooleanValue("Status_" + TextOf(tutorial)));
}

void InGameTutorialState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    auto* tutorial = CurrentLevel().inGameTutorialConfig;
    if (!tutorial || !GameFsm().gameTutorialController || Logic().IsEndlessMode() ||
        (!forceShow && std::ranges::count(Progress().InGameTutorialViewedList(), TextOf(*tutorial)) > 0))
        return GameFsm().GoToExecuteBoosterState();
    if (!IsSwitchedOff(*tutorial)) return ShowTutorial(*tutorial);
    Match3Utils::SendFTUEsOfInGameTutorial(tutorial->tutorialName);
    OnTutorialFinished();
}

void InGameTutorialState::ShowTutorial(InGameTutorialConfig& tutorial) {
    auto& controller = *GameFsm().gameTutorialController;
    GameFsm().ArmFirstMoveCharge();
    Session().HasDoneAGameTutorialBefore = true;
    listening += controller.OnTutorialFinished.Subscribe(this, &InGameTutorialState::OnTutorialFinished);
    listening += Logic().TileMovementService->OnUserStartedTilesSwitch.Subscribe(
        [&controller](auto&, auto*) { controller.HideTextBox(); });
    controller.StartTutorial(tutorial);
}

void InGameTutorialState::OnTutorialFinished() {
    Progress().InGameTutorialViewedList().push_back(TextOf(*CurrentLevel().inGameTutorialConfig));
    Progress().Save();
    GameFsm().GoToExecuteBoosterState();
}

// ---- What the player brings along

void ExecuteBoosterState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    GameFsm().delivery.Listen();    // from here on: earlier taps were meant for the briefing or the tutorial
    BlockTileTap();
    for (auto type : Service<BoostersService>().GetInfiniteBoosters()) Session().AddBoosterTypeEnabled(type);
    std::vector<GenericBoosterEffect*> effects;
    for (auto type : Session().SelectedBoostersList) effects.push_back(GetGenericBoosterEffect(type));
    if (effects.empty()) return GoToNextState();
    GameFsm().boosterController->ExecuteBooster(effects, [this] { GoToNextState(); });
}

GenericBoosterEffect* ExecuteBoosterState::GetGenericBoosterEffect(BoosterType type) const {
    auto found = std::ranges::find(genericBoosterEffectList, type, &GenericBoosterEffect::boosterType);
    return found == genericBoosterEffectList.end() ? nullptr : *found;
}

void ExecuteBoosterState::GoToNextState() {
    Session().SelectedBoostersList.clear();
    GameFsm().GoToExecuteStreakPrizesState();
}

void ExecuteStreakPrizeState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    BlockTileTap();
    auto& streak = Service<StreakEventService>();
    if (streak.CurrentStreakPrizes.empty() || streak.GetNumberStreak() < 1) return GoToNextState();
    GameFsm().streakPrizesInstantiationController->Execute(streak.GetMatch3SpriteDataByCurrentStreakNumber(),
                                                           streak.GetPrizesSpritesByCurrentStreakNumber(),
                                                           streak.CurrentStreakPrizes, [this] { GoToNextState(); });
}

void ExecuteStreakPrizeState::GoToNextState() {
    Service<StreakEventService>().CurrentStreakPrizes.clear();
    GameFsm().GoToCurrentlyPlayingState();
}

}    // namespace game
