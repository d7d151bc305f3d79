#pragma once

#include "app/fsm/FSM.h"
#include "app/startup/CloudConflictWindows.h"
#include "data/OnlineTypes.h"

#include <memory>

namespace game {

class SaveProgressPopup;

// What every flow does when the focus is back: whom the game services have refused is signed out.
void CheckAccountAfterFocus();

// Lets the player sign in at the game services, and with that at the backend, or sign out again. The home screen has a
// state of its own that derives from it.
class LoginSocialState : public FSM::FSMState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

protected:
    virtual void ExitHandler();
    virtual void StatusLoadingScreen(bool status);
    virtual void PlayerGotConnectedToFirebase();
    void Unsubscribe();

private:
    void InitGoogleLogin();
    std::function<void()> WhileSigningIn(void (LoginSocialState::*step)());    // does nothing after Unsubscribe
    void GoogleIdTokenReceived();
    void ErrorOnLoginGoogle();
    void SignOutFromFirebase();

    Ref<SaveProgressPopup> saveProgressPopup;
    Connections popupEvents, signInEvents;
    Connection errorPopupClosed;
};

// Compares the progress on this device with that in the cloud, and lets the player choose where they differ. What an
// unseen comparison has found isn't looked for again.
class ConflictAndRestartGameState : public FSM::FSMState {
public:
    enum class Params { ComeAfterRecoveringFocus, ComeFromSettings };

    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

protected:
    virtual void StatusLoadingScreen(bool status);
    virtual bool HaveToShowConnectedOkPopup() const;
    virtual void ExitHandler();

    bool comingFromSettings = false;

private:
    void CheckConnectionStatusAndShowPopupIfNeeded(CloudActionCauseType cause);
    void ShowConnectedOKPanel();
    void Leave();    // the loading screen, and then this state

    bool comesFromRecoveringFocus = false;
    CloudConflictWindows windows;
    CloudConflictAction cloudConflictAction{false, windows};
    std::unique_ptr<CloudConflictWorkflow> workflow;
    Connections outcomes;
    Connection popupClosed;
};

}    // namespace game
