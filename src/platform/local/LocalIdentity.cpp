#include "LocalIdentity.h"

#include "platform/Secrets.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace platform {

Task<SignInStatus> LocalGameServices::SignIn() {
    auto status = account ? SignInStatus::Success : SignInStatus::Canceled;
    if (!nextOutcomes.empty()) {
        status = nextOutcomes.front();
        nextOutcomes.pop_front();
    }
    Task<SignInStatus> signIn;
    if (signInSeconds > 0) engine::PostAnswer([=] { signIn.Finish(status); }, signInSeconds);
    else signIn.Finish(status);
    return signIn;
}

Task<std::string> LocalGameServices::RequestServerCode() {
    std::string code = RandomId();
    bool given = account && givesServerCodes && backend.Expect({IdentityProvider::GameServices, code}, *account);
    Task<std::string> request;
    request.Finish(given ? code : "");
    return request;
}

Task<AppleCredentialState> LocalAppleSignIn::CredentialState(const std::string& user) {
    Task<AppleCredentialState> question;
    answers.push_back([this, question, user] {
        auto found = states.find(user);
        if (!stateProblem.empty()) question.Fail(engine::Failure::Other, stateProblem);
        else question.Finish(found == states.end() ? AppleCredentialState::NotFound : found->second);
    });
    return question;
}

Task<std::optional<AppleIdCredential>> LocalAppleSignIn::QuickLogin(const std::string& nonceDigest) {
    return LogIn(nonceDigest, account, quickLoginProblem);
}

Task<std::optional<AppleIdCredential>> LocalAppleSignIn::Login(const std::string& nonceDigest, bool withName,
                                                               bool withEmail) {
    return LogIn(nonceDigest, {account.id, withName ? account.name : "", withEmail ? account.email : ""}, loginProblem);
}

Task<std::optional<AppleIdCredential>> LocalAppleSignIn::LogIn(const std::string& nonceDigest, const Account& account,
                                                               const std::string& problem) {
    Task<std::optional<AppleIdCredential>> login;
    answers.push_back([=, this] {
        if (!problem.empty()) return login.Fail(engine::Failure::Other, problem);
        if (!givesAppleId) return login.Finish();
        AppleIdCredential credential{account.id, RandomId(), RandomId()};
        backend.Expect({IdentityProvider::Apple, credential.identityToken, nonceDigest, credential.authorizationCode},
                       account);
        states[account.id] = AppleCredentialState::Authorized;
        login.Finish(credential);
    });
    return login;
}

void LocalAppleSignIn::Update() {
    for (auto& answer : std::exchange(answers, {})) answer();
}

Task<Done> LocalSocialNetwork::Initialize() {
    Task<Done> start;
    engine::PostAnswer([this, start] {
        isInitialized = true;
        start.Finish();
    });
    return start;
}

Task<SocialNetwork::LoginResult> LocalSocialNetwork::LogIn(const std::vector<std::string>& permissions,
                                                           bool /*toPublish*/) {
    this->permissions = permissions;
    Task<LoginResult> login;
    engine::PostAnswer(
        [this, login, result = loginResult] {
            isLoggedIn = result.error.empty() && !result.cancelled;
            login.Finish(result);
        },
        loginSeconds);
    return login;
}

std::optional<SocialNetwork::AccessToken> LocalSocialNetwork::CurrentAccessToken() {
    if (!isLoggedIn) return std::nullopt;
    AccessToken token{account.id, RandomId(), lastRefresh};
    backend.Expect({IdentityProvider::SocialNetwork, token.text}, account);
    return token;
}

Task<Done> LocalSocialNetwork::RefreshAccessToken() {
    lastRefresh = engine::The<engine::Clock>().LocalNow();
    Task<Done> refresh;
    refresh.Finish();
    return refresh;
}

Task<std::string> LocalSocialNetwork::Ask(const std::string&) {
    Task<std::string> question;
    question.Finish(account.name);
    return question;
}

}    // namespace platform
