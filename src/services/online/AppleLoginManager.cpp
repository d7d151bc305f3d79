#include "AppleLoginManager.h"

#include "data/WaglyConstants.h"
#include "engine/base/Preferences.h"
#include "services/online/RandomNonceGenerator.h"

namespace game {

static const TypeTable appleLoginTypes{Type::Of<AppleLoginManager, LoadableComponent>("Services.AppleLoginManager")};

static platform::AppleSignIn& Apple() { return The<platform::Device>().appleSignIn; }

void AppleLoginManager::Init() {
    if (Apple().IsSupported()) InitSigninFlow(The<Preferences>().GetString(WaglyConstants::Apple_ID), false);
}

void AppleLoginManager::Login(Callback signinOk, Callback signinError) {
    LogInfo("About to start apple login");
    onUserLoggedIn = std::move(signinOk);
    onErrorOnLogin = std::move(signinError);
    if (Apple().IsSupported()) InitSigninFlow(The<Preferences>().GetString(WaglyConstants::Apple_ID), true);
    else CallIfSet(onErrorOnLogin);
}

void AppleLoginManager::InitSigninFlow(const std::string& userId, bool signsIn) {
    LogInfo("Getting credential state for " + userId);
    Apple().CredentialState(userId).Then([self = Ref(this), signsIn](auto& check) {
        if (self) self->HandleCredentialState(check, signsIn);
    });
}

void AppleLoginManager::HandleCredentialState(const Task<platform::AppleCredentialState>& check, bool signsIn) {
    initialized = true;
    if (check.Failed()) {
        LogError("Error while getting credential state: " + check.Problem());
        OnAppleSigninCheckDone.Raise(false);
    } else {
        if (check.Result() == platform::AppleCredentialState::Transferred) return;
        isLoggedIn = check.Result() == platform::AppleCredentialState::Authorized;
        OnAppleSigninCheckDone.Raise(isLoggedIn);
    }
    if (signsIn) QuickLogin();
}

void AppleLoginManager::QuickLogin() {
    Apple().QuickLogin(NewNonce()).Then([self = Ref(this)](const SignInAnswer& login) {
        if (!self) return;
        if (login.Succeeded()) return self->HandleCredential(login.Result());
        LogWarning("Something went wrong with trying to quick log in with apple" + login.Problem());
        LogInfo("Trying normal login");
        self->FullLogin();
    });
}

void AppleLoginManager::FullLogin() {
    constexpr bool withName = true, withEmail = true;
    Apple().Login(NewNonce(), withName, withEmail).Then([self = Ref(this)](const SignInAnswer& login) {
        if (!self) return;
        if (login.Succeeded()) return self->HandleCredential(login.Result());
        LogWarning("Something went wrong with trying to log in with apple" + login.Problem());
        CallIfSet(self->onErrorOnLogin);
    });
}

std::string AppleLoginManager::NewNonce() {
    rawNonce = RandomNonceGenerator(32).RawNonce();
    return RandomNonceGenerator::GenerateSHA256NonceFromRawNonce(rawNonce);
}

void AppleLoginManager::HandleCredential(const std::optional<platform::AppleIdCredential>& credential) {
    if (!credential) {
        LogError("Credential obtained from Apple Authentication is null");
        return CallIfSet(onErrorOnLogin);
    }
    obtainedCredential = *credential;
    The<Preferences>().SetString(WaglyConstants::Apple_ID, credential->user);
    isLoggedIn = true;
    CallIfSet(onUserLoggedIn);
}

platform::Credential AppleLoginManager::GetCredential() const {
    return {platform::IdentityProvider::Apple, obtainedCredential.identityToken, rawNonce,
            obtainedCredential.authorizationCode};
}

void AppleLoginManager::Update() {
    if (Apple().IsSupported()) Apple().Update();
}

}    // namespace game
