#pragma once

#include "app/services/LoadableComponent.h"
#include "platform/Backend.h"
#include "platform/Device.h"
#include "services/online/LoginCallback.h"

namespace game {

// Signs the player in with Apple, where the device can do that. Nothing is answered unless somebody calls Update once a
// frame.
class AppleLoginManager : public LoadableComponent {
public:
    using Callback = LoginCallback;

    void Init();    // finds out whether the user who signed in last is still welcome
    void Login(Callback signinOk, Callback signinError);
    platform::Credential GetCredential() const;
    void Update();

    bool IsInitialized() const { return initialized; }    // the first answer is there
    bool IsLoggedIn() const { return isLoggedIn; }

    Event<bool> OnAppleSigninCheckDone;    // whether the user is authorised

private:
    using SignInAnswer = Task<std::optional<platform::AppleIdCredential>>;

    void InitSigninFlow(const std::string& userId, bool signsIn);
    void HandleCredentialState(const Task<platform::AppleCredentialState>& check, bool signsIn);
    void QuickLogin();
    void FullLogin();
    void HandleCredential(const std::optional<platform::AppleIdCredential>& credential);
    std::string NewNonce();    // answers its digest

    bool initialized = false, isLoggedIn = false;
    std::string rawNonce;    // of the last request
    platform::AppleIdCredential obtainedCredential;
    Callback onUserLoggedIn, onErrorOnLogin;    // of the last login
};

}    // namespace game
