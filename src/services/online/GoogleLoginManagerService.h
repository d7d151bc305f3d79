#pragma once

#include "app/services/LoadableComponent.h"
#include "platform/Backend.h"
#include "platform/Device.h"
#include "services/online/LoginCallback.h"

namespace game {

// Signs the player in at the device's game services, whose credential is good for the backend.
//
//     google.Login([] {}, [&] { connector.SignInWithCredential(google.GetCredential()); }, [&] { ShowError(); });
class GoogleLoginManagerService : public LoadableComponent {
public:
    using SignInStatus = platform::SignInStatus;
    using Callback = LoginCallback;

    void Init();                                                                      // signs the player in silently
    void Login(Callback logInOk, Callback idTokenReceived, Callback errorOnLogin);    // an error may also follow the ok
    platform::Credential GetCredential() const;

    bool Authenticated() const { return authenticated; }    // once signed in, for the rest of the run
    bool HasRefused() const { return hasRefused; }          // the last sign-in was refused; a failure doesn't count

    Event<SignInStatus> OnGoogleSigninCheckDone;

private:
    void Await(const Task<SignInStatus>& signIn);
    void OnAuthenticateEnds(SignInStatus status);
    void SignInWithGoogleAsync(const std::string& code);

    bool authenticated = false, hasRefused = false;
    std::string googleIdToken;
    Callback onUserLoggedIn, onGoogleIdTokenReceived, onErrorOnLogin;    // of the last login
};

}    // namespace game
