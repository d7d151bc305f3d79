#include "InitGameLoader.h"

#include "app/flow/ApplicationFSM.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "app/startup/ApplicationManager.h"
#include "app/startup/StartScenes.h"
#include "data/WaglyConstants.h"
#include "engine/scene/Templates.h"
#include "services/analytics/StartReports.h"
#include "services/online/FirebaseConnector.h"
#include "services/online/GoogleLoginManagerService.h"
#include "services/save/GameStores.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

// ---- What both ways to start have in common

void InitGameLoader::Initialize() {
    FirebaseConnector = &The<game::FirebaseConnector>();
    ServiceLocator::Instance().RegisterService(FirebaseConnector);
    firstReport = FirebaseConnector->OnAuthStateChanged.Subscribe([this] {
        firstReport.Disconnect();
        StartLoading();
    });
    FirebaseConnector->Initialize();
}

void InitGameLoader::DoCommonInitLogic() {
    auto& templates = The<Templates>();
    AppManagerInstance = &Copy(*templates.Find<ApplicationManager>("ApplicationManager"));
    Copy(*templates.Find<PopUpManager>("PopUpManager")).Init();
    AppManagerInstance->Init();
}

// ---- The normal start

void InitializeGameInInit::StartLoading() {
    DoCommonInitLogic();
    DoSocialLogic();
}

void InitializeGameInInit::DoSocialLogic() {
    auto& signIn = Service<GoogleLoginManagerService>();
    signInCheck = signIn.OnGoogleSigninCheckDone.Subscribe(this, &InitializeGameInInit::CheckGoogleSignInResult);
    signIn.Init();
}

void InitializeGameInInit::CheckGoogleSignInResult(platform::SignInStatus status) {
    signInCheck.Disconnect();
    if (status == platform::SignInStatus::Canceled && FirebaseConnector->FirebaseUser()) {
        LogInfo("Signing out from Firebase as we're not signed-in on Google");
        FirebaseConnector->SignOut();
    }
    CompareWithCloud();
}

void InitializeGameInInit::CompareWithCloud() {
    workflow = std::make_unique<CloudConflictWorkflow>(std::make_unique<LoadFromFirebase>(),
                                                       Service<SavegameManagerService>().Savegame());
    outcomes += workflow->OnNothingToDo.Subscribe([this](auto) { ContinueLoading(); });
    outcomes += workflow->OnPlayerFinishedAction.Subscribe([this] { ContinueLoading(); });
    outcomes += workflow->OnPlayerDoesNotExistsInBd.Subscribe([this] { ContinueLoading(); });
    outcomes += workflow->OnReloadRequired.Subscribe(&cloudConflictAction, &CloudConflictAction::ReloadFromCloud);
    outcomes += workflow->OnConflictDetected.Subscribe([](auto&&...) {
        if (auto* startScreen = The<Scenes>().FindFirst<InitController>()) startScreen->HideBar();
    });
    outcomes += workflow->OnConflictDetected.Subscribe(&cloudConflictAction, &CloudConflictAction::ShowConflictPanel);
    workflow->StartWorkflow();
}

void InitializeGameInInit::ContinueLoading() {
    if (std::exchange(hasContinued, true)) return;
    AppManagerInstance->InitRestOfManagers();
    ChangeToNextState();
}

void InitializeGameInInit::ChangeToNextState() {
    RecordMarker(WaglyConstants::Splash_Loading);
    Service<ApplicationFSMService>().ApplicationFSM().GoToSplashState();
}

// ---- A scene that is opened without the start screen

static bool ComesFromAnotherScene() {
    auto* session = GameSessionData::Find();
    return session && session->previousSceneType != SceneType::None;
}

void InitializeGameInAnyScene::OnCreate() {
    if (!ComesFromAnotherScene()) Initialize();
}

void InitializeGameInAnyScene::StartLoading() {
    StartAnalytics();
    if (ComesFromAnotherScene()) return;
    DoCommonInitLogic();
    ContinueLoading();
}

void InitializeGameInAnyScene::ContinueLoading() {
    AppManagerInstance->InitRestOfManagers();
    OnInitializationFinished.Raise();
}

}    // namespace game
