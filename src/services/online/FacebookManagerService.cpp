#include "FacebookManagerService.h"

#include "app/services/CoroutineExecutioner.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"

namespace game {

static const TypeTable facebookTypes{
    Type::Of<FacebookManagerService, LoadableComponent>("Services.FacebookManagerService")};

static platform::SocialNetwork& Network() { return The<platform::Device>().socialNetwork; }

void FacebookManagerService::Execute() {
    LoadableComponent::Execute();
    if (Network().IsInitialized()) return HandleInitialization();
    Network().Initialize().Then([self = Ref(this)](auto&) {
        if (self) self->HandleInitialization();
    });
}

void FacebookManagerService::HandleInitialization() {
    if (!Network().IsInitialized()) return;
    Network().ActivateApp();
    if (Network().IsLoggedIn()) RefreshToken();
    OnFBInit.Raise();
}

void FacebookManagerService::RefreshToken() {
    auto token = Network().CurrentAccessToken();
    if (!token || !token->lastRefresh || (The<Clock>().LocalNow() - *token->lastRefresh).Days() < 2) return;
    Network().RefreshAccessToken().Then([](auto& refresh) {
        if (refresh.Succeeded()) LogInfo("Facebook Token Refresh Success");
    });
}

void FacebookManagerService::Login(Callback loginError, Callback loginSuccess, Callback userCancel) {
    onLoginError = std::move(loginError);
    onLoginSuccess = std::move(loginSuccess);
    onUserCancel = std::move(userCancel);
    if (Network().IsLoggedIn()) {
        Network().Ask("me?fields=name");
        return CallIfSet(onLoginSuccess);
    }
    isLoginRunning = true;
    Network().LogIn(permissions, needPublishPermissions).Then([self = Ref(this)](auto& login) {
        if (self) self->HandleLogin(login);
    });
}

void FacebookManagerService::HandleLogin(const Task<platform::SocialNetwork::LoginResult>& login) {
    isLoginRunning = false;
    if (login.Failed() || !login.Result().error.empty()) CallIfSet(onLoginError);
    else if (login.Result().cancelled) CallIfSet(onUserCancel);
    else if (Network().IsLoggedIn()) CallIfSet(onLoginSuccess);
}

void FacebookManagerService::Logout(const Callback& done) {
    Network().LogOut();
    CallIfSet(done);
}

void FacebookManagerService::HandlePause(bool paused) {
    if (paused || !isLoginRunning) return;
    Service<CoroutineExecutioner>().CallLater(1, [this] {
        if (isLoginRunning) CallIfSet(onLoginError);
    });
}

std::optional<std::string> FacebookManagerService::FacebookId() const {
    auto token = Network().CurrentAccessToken();
    return token ? std::optional(token->user) : std::nullopt;
}

std::optional<std::string> FacebookManagerService::FBAccessToken() const {
    auto token = Network().CurrentAccessToken();
    return token ? std::optional(token->text) : std::nullopt;
}

platform::Credential FacebookManagerService::GetCredential() const {
    return {platform::IdentityProvider::SocialNetwork, FBAccessToken().value_or("")};
}

}    // namespace game
