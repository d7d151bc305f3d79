#include "ApplicationFSM.h"

#include "app/overlay/LoadingFXController.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "data/WaglyConstants.h"
#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/base/TypeName.h"
#include "level/Blackboard.h"
#include "services/analytics/StartReports.h"
#include "services/config/RemoteConfigManager.h"
#include "services/levels/LevelGameManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

static const TypeTable applicationFSMTypes{
    Type::Of<ApplicationFSMService, LoadableComponent>("Services.ApplicationFSMService")};

static GameSessionData& Session() { return *GameSessionData::Find(); }

// ---- The states

void SceneState::Enter(const Parameters& /*parameters*/) {
    Session().Scene = scene;
    The<Scenes>().Load("Loading", LoadMode::Add);
}

void HomeState::Enter(const Parameters& parameters) {
    SceneState::Enter(parameters);
    int nextLevel = Service<SavegameManagerService>().MaxLevelWon() + 1;
    if (auto* levels = Blackboard::Instance())
        levels->LoadNextLevel(Service<LevelGameManagerService>().GetLevel(nextLevel));
}

void LoadingScreenState::Enter(const Parameters& parameters) {
    auto key = ApplicationFSM::StateVariablesIdentifiers::StateVariable;
    bool isGiven = parameters.Has(key);
    if (isGiven && !parameters.Find<FSMState*>(key))
        throw std::invalid_argument("[LoadingScreenState] What it is to go on to can't be cast to a state");
    LogInfo(Format("{0} ({1})", owner->Host().name, FullName(typeid(*owner))));
    if (auto* state = isGiven ? parameters.Get<FSMState*>(key) : nullptr) ChangeState(state);
}

void SplashState::Enter(const Parameters& /*parameters*/) {
    auto& session = Session();
    session.Scene = "Splash";
    auto& overlay = *LoadingFXController::Instance();
    if (overlay.loadingType == LoadingType::exiting) overlay.HideLoading();
    if (The<Scenes>().Active()->name != "Init") {
        The<Scenes>().Load("Loading", LoadMode::Add);
        return;
    }
    if (!session.LoadedSplashInSplashFSM) LoadSplash(session);

    // The remote configuration says where a new player begins. Its answer takes two seconds at the most.
    auto& remote = Service<RemoteConfigManager>();
    if (!remote.IsFetching() || !Service<SavegameManagerService>().TutorialViewedList().empty())
        return ChooseFirstScene();
    valuesArrived += remote.HasEnded.Subscribe(this, &SplashState::ChooseFirstScene);
    valuesArrived += remote.HasEndedBadly.Subscribe(this, &SplashState::ChooseFirstScene);
}

void SplashState::ChooseFirstScene() {
    valuesArrived.Disconnect();
    auto& session = Session();
    if (!session.LoadedSplashInSplashFSM) return;    // the game is being restarted, and will come here again
    auto tutorial = Service<HomeTutorialManager>().GetTutorialDataInfoByZone(TutorialZone::Home);
    bool skipsFirstTutorial = tutorial && tutorial->AvoidTutorial &&
                              tutorial->TutorialConfig->tutorialName == HomeTutorialName::AdoptDogTutorial;
    // Decided anew at every start: after a restart the game may have another savegame.
    session.SkippedFirstTutorial = skipsFirstTutorial;
    session.CurrentLevel = skipsFirstTutorial ? 1 : 0;
    if (skipsFirstTutorial) {
        if (session.LoadingAsyncOperation && session.LoadedPlaygroundInSplashFSM) return;
        session.LoadedPlaygroundInSplashFSM = true;
        LoadBehindSplash(session, "Playground");
    } else {
        if (session.LoadingAsyncOperation || session.LoadedHomeResortInSplashFSM) return;
        RecordMarker(WaglyConstants::HomeResort_Loading);
        session.LoadedHomeResortInSplashFSM = true;
        LoadBehindSplash(session, "HomeResort2D");
    }
}

void SplashState::LoadSplash(GameSessionData& session) {
    session.LoadedSplashInSplashFSM = true;
    splash = The<Scenes>().Load("Splash", LoadMode::Add);
    splashLoaded = splash->OnDone.Subscribe([] {
        RecordMarker(WaglyConstants::Splash_Loaded);
        auto& scenes = The<Scenes>();
        scenes.Active(Session().Scene);
        scenes.Unload("Init");
        scenes.Unload("InitLoading");
    });
}

// The scene waits until the player presses Play, and then takes the splash screen's place.
void SplashState::LoadBehindSplash(GameSessionData& session, const std::string& scene) {
    auto load = The<Scenes>().Load(scene, LoadMode::Add);
    load->allowActivation = false;
    session.LoadingAsyncOperation = load;
    sceneLoaded = load->OnDone.Subscribe([scene] {
        if (scene == "HomeResort2D") RecordMarker(WaglyConstants::HomeResort_Loaded);
        The<Scenes>().Unload("Splash");
        The<Scenes>().Active(scene);
    });
}

// ---- The machine

void ApplicationFSM::Init() {
    LogInfo("<color=#0000FF>[ApplicationFSM] INIT </color>");
    Owner = this;
    fsmName = "Application FSM";
    for (FSMState* state : std::initializer_list<FSMState*>{&homeState, &gameState, &splashState, &loadingScreenState})
        AddFSMState(*state);
    SetInitialState();
}

void ApplicationFSM::GoToSplashState() {
    auto& scene = The<Scenes>().Active()->name;
    LogInfo("[ApplicationFSM] GoToSplashesState - " + scene);
    if (scene == "Init") ChangeState(&splashState);
}

void ApplicationFSM::GoToGameLoadingState() {
    ChangeState(&loadingScreenState, Parameters{{StateVariablesIdentifiers::StateVariable, StateValue(gameState)}});
}

void ApplicationFSMService::Execute() {
    LoadableComponent::Execute();
    machine = &Copy(*applicationFSM).Need<game::ApplicationFSM>();
    The<Scenes>().KeepAcrossScenes(machine->Host());    // states go on when the start screen has gone
    machine->Init();
}

// ---- The way to another scene

void LoadingController::OnStart() {
    auto& session = Session();
    target = session.Scene;
    if (target == "Playground")
        session.missionID = Format("{0}_{1}", session.CurrentLevel, The<Clock>().LocalNow().ticks);
    The<Scenes>().Load(target);
    if (auto popups = PopUpManager::Instance()) {
        popups->Clear();
        popups->Reset();
    }
}

void LoadingController::OnDestroy() {
    if (auto* session = GameSessionData::Find()) session->previousScene = target;
}

}    // namespace game
