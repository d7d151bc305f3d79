#pragma once

#include "Types.h"

#include "engine/base/DateTime.h"
#include "engine/base/Value.h"

#include <optional>
#include <stdexcept>

namespace platform {

// Somebody who is signed in at the backend.
struct User {
    std::string id, displayName, email;
    bool operator==(const User&) const = default;
};

enum class IdentityProvider { GameServices, Apple, SocialNetwork };

// What an identity provider hands out. It is good for one sign-in.
struct Credential {
    IdentityProvider provider;
    std::string token;    // server auth code, identity token or access token

    // Only Apple's has these: the nonce whose digest the provider was given, and the authorization code.
    std::string nonce, accessToken;
};

class Authentication {
public:
    virtual ~Authentication() = default;
    virtual const std::optional<User>& CurrentUser() const = 0;
    virtual Task<User> SignInWithCredential(const Credential& credential) = 0;
    virtual void SignOut() = 0;

    // Every subscriber hears of the present state once, in a later frame, and then of each change. When somebody signs
    // in, the task of the sign-in ends first.
    [[nodiscard]] virtual Connection OnStateChanged(std::function<void()> handler) = 0;
};

// Records of texts by collection and id. Players reach only the documents whose id is their own user id.
class Documents {
public:
    virtual ~Documents() = default;

    // No texts mean that there is no such document. A read that goes wrong is a failed task instead.
    virtual Task<std::optional<Texts>> Get(const std::string& collection, const std::string& id) = 0;

    // Replaces the whole document, or fails and leaves it as it was. If the condition isn't met, it stays as well, and
    // the answer is false. Nobody else can change it between the check and the writing.
    using Condition = std::function<bool(const std::optional<Texts>& present)>;
    virtual Task<bool> Set(const std::string& collection, const std::string& id, const Texts& fields,
                           const Condition& condition = {}) = 0;
};

// Work that the backend does for the player who is signed in.
class Functions {
public:
    virtual ~Functions() = default;
    virtual Task<engine::Value> Call(const std::string& name, const Texts& arguments = {}) = 0;
};

// Values that can be changed without a new version of the game. They are kept as texts, whatever their kind: an unknown
// key reads as "".
class RemoteConfiguration {
public:
    virtual ~RemoteConfiguration() = default;
    virtual void SetDefaults(const engine::Dictionary& values) = 0;

    // Asks for what is published, unless it was asked for within the cache age. It is in force when the task ends.
    virtual Task<Done> Fetch(engine::TimeSpan cacheAge, double timeoutSeconds = 2) = 0;

    virtual std::string Text(const std::string& key) const = 0;
};

class Analytics {
public:
    static constexpr const char* loginEvent = "login";

    virtual ~Analytics() = default;
    virtual void LogEvent(const std::string& name, const TextPairs& parameters = {}) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
};

// How levels go, counted apart from the game's own events, and only where the device allows it.
class LevelStatistics {
public:
    enum class Outcome { Start, Complete, Fail, Quit };

    virtual ~LevelStatistics() = default;
    virtual bool IsEnabled() const = 0;
    virtual void Log(Outcome outcome, const std::string& level, const TextPairs& parameters = {}) = 0;
};

class CrashReports {
public:
    virtual ~CrashReports() = default;
    virtual void ReportUncaughtExceptionsAsFatal(bool value) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
};

struct Message {
    std::string sender;
    Texts data;
};

class Messaging {
public:
    virtual ~Messaging() = default;

    // Every subscriber gets this device's registration token once, in a later frame.
    [[nodiscard]] virtual Connection OnTokenReceived(std::function<void(const std::string& token)> handler) = 0;

    Event<const Message&> OnMessageReceived;
};

// What the backend itself needs on this device.
class Dependencies {
public:
    virtual ~Dependencies() = default;
    virtual Task<bool> CheckAndFix() = 0;    // whether the backend can be used now
};

// Something has failed without which nothing of the backend works.
struct InitializationError : std::runtime_error {
    InitializationError(int code, const std::string& message) : std::runtime_error(message), code(code) {}
    int code;
};

// The hosted backend: The<Backend>().documents.Get(...). Answers come in a later frame.
class Backend {
public:
    Backend();

    Dependencies& dependencies;
    Authentication& authentication;
    Documents& documents;
    Functions& functions;
    RemoteConfiguration& remoteConfiguration;
    Analytics& analytics;
    LevelStatistics& levelStatistics;
    CrashReports& crashReports;
    Messaging& messaging;
};

}    // namespace platform
