#pragma once

#include "Journal.h"
#include "LocalAuthentication.h"
#include "LocalRemoteConfiguration.h"
#include "TournamentServer.h"

namespace platform {

// Where the local backend keeps things: by default in the data folder of the process, and in memory alone where that is
// empty. Games that share the database are devices of the same players. Set The<BackendFiles>() before the first use.
struct BackendFiles {
    BackendFiles();
    std::filesystem::path database;
    std::filesystem::path published;       // the remote values: one JSON dictionary, which may be missing
    std::filesystem::path signedInUser;    // this file and the next belong to the device alone
    std::filesystem::path activeValues;
};

class LocalDocuments : public Documents, public LocalService {
public:
    LocalDocuments(const Network& network, Database& database, const Authentication& authentication)
        : LocalService(network),
          database(database),
          authentication(authentication) {}

    Task<std::optional<Texts>> Get(const std::string& collection, const std::string& id) override;
    Task<bool> Set(const std::string& collection, const std::string& id, const Texts& fields,
                   const Condition& condition = {}) override;

private:
    void CheckAccess(const std::string& id) const;
    std::optional<Texts> Find(const std::string& collection, const std::string& id);

    Database& database;
    const Authentication& authentication;
};

class LocalFunctions : public Functions, public LocalService {
public:
    LocalFunctions(const Network& network, Database& database, const Authentication& authentication)
        : LocalService(network),
          tournaments(database),
          authentication(authentication) {}

    Task<engine::Value> Call(const std::string& name, const Texts& arguments) override;

    bool servesDevelopers = false;    // who may make up players, and start everybody's tournament anew

private:
    TournamentServer tournaments;
    const Authentication& authentication;
};

class LocalDependencies : public Dependencies {
public:
    Task<bool> CheckAndFix() override;

    bool areAvailable = true;
};

class LocalMessaging : public Messaging {
public:
    Connection OnTokenReceived(std::function<void(const std::string& token)> handler) override;
    void Deliver(const Message& message) const;    // as if the backend had sent it: it arrives in a later frame

private:
    std::string token;
};

// The hosted backend on this machine, without a server: The<LocalBackend>() is what The<Backend>() speaks to.
class LocalBackend {
public:
    LocalBackend();
    explicit LocalBackend(const BackendFiles& files);

    Network network;
    Database database;
    LocalDependencies dependencies;
    LocalAuthentication authentication;
    LocalDocuments documents;
    LocalFunctions functions;
    LocalRemoteConfiguration remoteConfiguration;
    LocalMessaging messaging;
    Journal journal;
};

}    // namespace platform
