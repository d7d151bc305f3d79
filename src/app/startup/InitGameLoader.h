#pragma once

#include "app/startup/CloudConflictWindows.h"
#include "engine/scene/Component.h"
#include "platform/Device.h"

namespace game {

class ApplicationManager;
class FirebaseConnector;

// Brings the game to life from inside a scene: waits until the backend has told who is signed in, then makes what
// outlasts all scenes.
class InitGameLoader : public Component {
public:
    void Initialize();

protected:
    virtual void StartLoading() = 0;
    virtual void ContinueLoading() = 0;
    void DoCommonInitLogic();

    Ref<ApplicationManager> AppManagerInstance;
    game::FirebaseConnector* FirebaseConnector = nullptr;

private:
    Connection firstReport;
};

// The normal start: on to the splash screen, once the progress on this device was compared with that in the cloud.
class InitializeGameInInit : public InitGameLoader {
public:
    void OnCreate() override { Initialize(); }

protected:
    void StartLoading() override;
    void ContinueLoading() override;    // only the first call counts

private:
    void DoSocialLogic();
    void CheckGoogleSignInResult(platform::SignInStatus status);
    void CompareWithCloud();
    void ChangeToNextState();

    Connection signInCheck;
    CloudConflictWindows windows;
    CloudConflictAction cloudConflictAction{true, windows};
    std::unique_ptr<CloudConflictWorkflow> workflow;
    Connections outcomes;
    bool hasContinued = false;
};

// Lets a scene be opened by itself, without the start screen. When the game has come there on its usual way, it does
// nothing.
class InitializeGameInAnyScene : public InitGameLoader {
public:
    void OnCreate() override;

    Event<> OnInitializationFinished;

protected:
    void StartLoading() override;
    void ContinueLoading() override;
};

}    // namespace game
