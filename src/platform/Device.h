#pragma once

#include "Types.h"

#include "engine/base/DateTime.h"

#include <filesystem>
#include <optional>

namespace platform {

enum class SignInStatus { Success, InternalError, Canceled };

// The device's own service for players.
class GameServices {
public:
    virtual ~GameServices() = default;
    virtual Task<SignInStatus> SignInSilently() = 0;
    virtual Task<SignInStatus> SignIn() = 0;
    virtual Task<std::string> RequestServerCode() = 0;    // the token of a credential; may be empty
};

enum class AppleCredentialState { Revoked, Authorized, NotFound, Transferred };

struct AppleIdCredential {
    std::string user, identityToken, authorizationCode;
};

class AppleSignIn {
public:
    virtual ~AppleSignIn() = default;
    virtual bool IsSupported() const = 0;
    virtual Task<AppleCredentialState> CredentialState(const std::string& user) = 0;

    // The nonce is sent as its digest. A credential that is no Apple ID is answered as none.
    virtual Task<std::optional<AppleIdCredential>> QuickLogin(const std::string& nonceDigest) = 0;
    virtual Task<std::optional<AppleIdCredential>> Login(const std::string& nonceDigest, bool withName,
                                                         bool withEmail) = 0;

    virtual void Update() = 0;    // once a frame: without it nothing is answered
};

class SocialNetwork {
public:
    struct AccessToken {
        std::string user, text;
        std::optional<engine::DateTime> lastRefresh;
    };
    struct LoginResult {
        std::string error;
        bool cancelled = false;
    };

    virtual ~SocialNetwork() = default;
    virtual bool IsInitialized() const = 0;
    virtual Task<Done> Initialize() = 0;
    virtual void ActivateApp() = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual Task<LoginResult> LogIn(const std::vector<std::string>& permissions, bool toPublish) = 0;
    virtual void LogOut() = 0;
    virtual std::optional<AccessToken> CurrentAccessToken() = 0;
    virtual Task<Done> RefreshAccessToken() = 0;
    virtual Task<std::string> Ask(const std::string& query) = 0;
};

struct NotificationChannel {
    enum class Importance { None, Low = 2, Default, High };

    std::string id, name, description;
    Importance importance = Importance::Default;
    bool showsBadge = false, bypassesDoNotDisturb = false, lights = false, vibrates = false;
};

struct Notification {
    std::string title, text;
    engine::DateTime fireTime;
    std::string smallIcon, largeIcon;
    std::string data;    // comes back when the player opens the game by it
};

// Reminders that the device shows, also while the game doesn't run.
class Notifications {
public:
    virtual ~Notifications() = default;
    virtual bool Initialize() = 0;    // may fail, and can be tried again
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual void Schedule(const std::string& channel, const Notification& notification) = 0;
    virtual void CancelScheduled() = 0;
    virtual void CancelDisplayed() = 0;
    virtual std::optional<std::string> OpenedBy() const = 0;    // data of the notification that started the game
};

// The store's dialog for a rating inside the game.
class StoreReview {
public:
    virtual ~StoreReview() = default;
    virtual Task<std::string> RequestTicket() = 0;
    virtual Task<Done> Launch(const std::string& ticket) = 0;
};

struct DeviceInformation {
    std::string id;
    std::string operatingSystem;           // its family, such as "Linux"
    std::string operatingSystemVersion;    // its full description
    std::string type, model;
};

class System {
public:
    virtual ~System() = default;
    virtual const DeviceInformation& Information() const = 0;
    virtual std::string ApplicationVersion() const = 0;
    virtual std::string ApplicationIdentifier() const = 0;
    virtual std::filesystem::path DataFolder() const = 0;    // empty when nothing is to outlast the process
    virtual bool IsInternetReachable() const = 0;

    virtual bool HasPermission(const std::string& permission) const = 0;
    virtual Task<bool> RequestPermission(const std::string& permission) = 0;

    virtual Texts* LaunchIntent() = 0;    // what came with the call that opened the game: may be read and removed
    virtual void OpenLink(const std::string& address) = 0;    // store page, web page or mail
    virtual void NeverSleep() = 0;
    virtual void Quit() = 0;
};

// What the device does for the game: The<Device>().notifications.Schedule(...). Answers come in a later frame.
class Device {
public:
    Device();

    GameServices& gameServices;
    AppleSignIn& appleSignIn;
    SocialNetwork& socialNetwork;
    Notifications& notifications;
    StoreReview& storeReview;
    System& system;
};

}    // namespace platform
