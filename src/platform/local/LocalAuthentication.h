#pragma once

#include "LocalService.h"
#include "platform/Backend.h"

namespace platform {

// An account at an identity provider.
struct Account {
    std::string id, name, email;
};

class LocalAuthentication : public Authentication, public LocalService {
public:
    LocalAuthentication(const Network& network, Database& database, std::filesystem::path file);

    const std::optional<User>& CurrentUser() const override { return user; }
    Task<User> SignInWithCredential(const Credential& credential) override;
    void SignOut() override;
    Connection OnStateChanged(std::function<void()> handler) override;

    // For the identity providers: from now on and for ten minutes, one sign-in with the credential is one by this
    // account. Its nonce is the digest that the provider was given. Tells whether the backend could note it.
    bool Expect(const Credential& credential, const Account& account);

private:
    User Redeem(const Credential& credential);
    void Report();

    Database& database;
    std::filesystem::path file;
    std::optional<User> user;
    std::vector<std::shared_ptr<Event<>>> subscribers;    // one event each, because each is first told on its own
};

}    // namespace platform
