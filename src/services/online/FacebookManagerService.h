#pragma once

#include "app/services/LoadableComponent.h"
#include "platform/Backend.h"
#include "platform/Device.h"
#include "services/online/LoginCallback.h"

namespace game {

// Signs the player in at the social network.
class FacebookManagerService : public LoadableComponent {
public:
    using Callback = LoginCallback;

    void Execute() override;
    void Login(Callback loginError, Callback loginSuccess, Callback userCancel);
    void Logout(const Callback& done);

    // To be called when the application is paused or resumed: a login window that the player left counts as an error.
    void HandlePause(bool paused);

    std::optional<std::string> FacebookId() const;    // these two are nothing while nobody is logged in
    std::optional<std::string> FBAccessToken() const;
    platform::Credential GetCredential() const;

    Event<> OnFBInit;

    std::vector<std::string> permissions{"public_profile", "email"};
    bool needPublishPermissions = false;    // and not those to read

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &FacebookManagerService::needPublishPermissions>(list);
    }

private:
    void HandleInitialization();
    void RefreshToken();
    void HandleLogin(const Task<platform::SocialNetwork::LoginResult>& login);

    bool isLoginRunning = false;
    Callback onLoginError, onLoginSuccess, onUserCancel;    // of the last login
};

}    // namespace game
