#pragma once

#include "app/splash/AccountStates.h"
#include "app/splash/SplashPresenters.h"

namespace game {

// Waits for the player to press Play or to sign in. Has the progress compared whenever that is owed.
class SplashWaitState : public FSM::FSMState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;
    void Update() override;

private:
    Connections requests;
    bool isPlayPressed = false, hasGone = false;
};

// The flow of the splash screen, behind which the first scene to play waits.
class SplashFSM : public FSM {
public:
    void OnCreate() override;
    void OnStart() override { ChangeState(&splashWaitState); }
    void OnFocus(bool gained) override;

    void ChangeToConflictState(bool afterRecoverFocus);
    void GoToPlay();

    Ref<CanvasSplashPresenter> canvasSplashPresenter;
    Ref<CanvasLoadingPresenter> canvasLoadingPresenter;
    SplashWaitState splashWaitState;
    ConflictAndRestartGameState conflictAndRestartGameState;
    LoginSocialState loginSocialState;
};

}    // namespace game
