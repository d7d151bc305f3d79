#pragma once

namespace game {

enum class AuthProviderType { Facebook };

enum class CloudIcons { Google, Apple, Facebook };

// What the player sees of two savegames that differ.
enum class ConflictIconsFieldsToGet { Coins, Happiness, MaximumLevelWon, PremiumCoins };

// Why the check of the player's savegame against the cloud is over.
enum class CloudActionCauseType {
    PlayerDisconnected,
    AllGoesRight,
    ReachTimeout,
    PlayerDidTheirAction,
    WeirdError,
    PlayerJustConnected
};

enum class LoadErrorCode { FileNotFound, UserNotFound, EmptyFile, NotEnoughPermissions };
enum class SaveErrorCode { Exception };

// Why a tournament could not be read.
enum class FirebaseReadingErrors {
    FirestoreNotInitialized,
    ErrorRetrievingUsers,
    ErrorRetrievingRemainingTimeOfPlayer,
    TimeOut,
    ErrorRetrievingUserScore
};

}    // namespace game
