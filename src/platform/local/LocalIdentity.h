#pragma once

#include "LocalAuthentication.h"
#include "platform/Device.h"

namespace platform {

// The identity providers, played on this machine. Whoever has an account here is the same player at the backend on
// every device. What they hand out is known to the backend that they were made with.

class LocalGameServices : public GameServices {
public:
    explicit LocalGameServices(LocalAuthentication& backend) : backend(backend) {}

    Task<SignInStatus> SignInSilently() override { return SignIn(); }
    Task<SignInStatus> SignIn() override;
    Task<std::string> RequestServerCode() override;

    std::optional<Account> account = Account{"player", "Player", "player@example.org"};    // without one: Canceled
    std::deque<SignInStatus> nextOutcomes;    // one for each coming sign-in
    bool givesServerCodes = true;
    double signInSeconds = 0;    // how long its window stays open

private:
    LocalAuthentication& backend;
};

class LocalAppleSignIn : public AppleSignIn {
public:
    explicit LocalAppleSignIn(LocalAuthentication& backend) : backend(backend) {}

    bool IsSupported() const override { return isSupported; }
    Task<AppleCredentialState> CredentialState(const std::string& user) override;
    Task<std::optional<AppleIdCredential>> QuickLogin(const std::string& nonceDigest) override;
    Task<std::optional<AppleIdCredential>> Login(const std::string& nonceDigest, bool withName,
                                                 bool withEmail) override;
    void Update() override;

    bool isSupported = false;
    Account account{"apple player", "Player", "player@example.org"};
    std::map<std::string, AppleCredentialState> states;           // by user; any other user is NotFound
    std::string stateProblem, quickLoginProblem, loginProblem;    // what each is to fail with, if anything
    bool givesAppleId = true;

private:
    Task<std::optional<AppleIdCredential>> LogIn(const std::string& nonceDigest, const Account& account,
                                                 const std::string& problem);

    LocalAuthentication& backend;
    std::vector<std::function<void()>> answers;    // wait for the next update
};

class LocalSocialNetwork : public SocialNetwork {
public:
    explicit LocalSocialNetwork(LocalAuthentication& backend) : backend(backend) {}

    bool IsInitialized() const override { return isInitialized; }
    Task<Done> Initialize() override;
    void ActivateApp() override { ++activations; }
    bool IsLoggedIn() const override { return isLoggedIn; }
    Task<LoginResult> LogIn(const std::vector<std::string>& permissions, bool toPublish) override;
    void LogOut() override { isLoggedIn = false; }
    std::optional<AccessToken> CurrentAccessToken() override;    // with a new text each time, good for one sign-in
    Task<Done> RefreshAccessToken() override;
    Task<std::string> Ask(const std::string& query) override;

    bool isInitialized = false, isLoggedIn = false;
    Account account{"friend", "Player", "player@example.org"};
    LoginResult loginResult;    // of the coming logins
    double loginSeconds = 0;    // how long the login window stays open
    std::optional<engine::DateTime> lastRefresh;
    std::vector<std::string> permissions;    // asked for by the last login
    int activations = 0;

private:
    LocalAuthentication& backend;
};

}    // namespace platform
