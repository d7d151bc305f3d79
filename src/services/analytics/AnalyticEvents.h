#pragma once

#include "services/analytics/AnalyticGameEvent.h"

namespace game {

struct CurrentLevelData;

// All events that the game records. Names, keys and values are what the evaluation of the reports knows: none may change.
namespace AnalyticEvents {

constexpr const char* CURRENCY_COIN = "COIN";
constexpr const char* CURRENCY_GEM = "GEM";
constexpr const char* CURRENCY_ENERGY = "ENERGY";    // lives

// First steps
struct TutorialBeginEvent : AnalyticGameEvent {
    TutorialBeginEvent() : AnalyticGameEvent("tutorial_begin") {}
};
struct TutorialComplete : AnalyticGameEvent {
    TutorialComplete() : AnalyticGameEvent("tutorial_complete") {}
};
struct FtueLandmark : AnalyticGameEvent {
    explicit FtueLandmark(const std::string& identifier)
        : AnalyticGameEvent("ftue_landmark", {{"ftue_identifier", identifier}}),
          Identifier(identifier) {}
    const std::string Identifier;
};

// Currencies
struct SpendVirtualCurrency : AnalyticGameEvent {
    SpendVirtualCurrency(const std::string& currency, int amount, const std::string& itemBought)
        : AnalyticGameEvent("spend_virtual_currency",
                            {{"virtual_currency_name", currency}, {"value", amount}, {"item_name", itemBought}}) {}
};
struct SpendCoins : SpendVirtualCurrency {
    SpendCoins(int amount, const std::string& itemBought) : SpendVirtualCurrency(CURRENCY_COIN, amount, itemBought) {}
};
struct SpendGems : SpendVirtualCurrency {
    SpendGems(int amount, const std::string& itemBought) : SpendVirtualCurrency(CURRENCY_GEM, amount, itemBought) {}
};
struct SpendEnergy : SpendVirtualCurrency {
    SpendEnergy(int amount, const std::string& source) : SpendVirtualCurrency(CURRENCY_ENERGY, amount, source) {}
};
struct EarnVirtualCurrency : AnalyticGameEvent {
    EarnVirtualCurrency(const std::string& currency, int amount, const std::string& source)
        : AnalyticGameEvent("earn_virtual_currency",
                            {{"virtual_currency_name", currency}, {"value", amount}, {"source_id", source}}) {}
};
struct EarnCoins : EarnVirtualCurrency {
    EarnCoins(int amount, const std::string& source) : EarnVirtualCurrency(CURRENCY_COIN, amount, source) {}
};
struct EarnGems : EarnVirtualCurrency {
    EarnGems(int amount, const std::string& source) : EarnVirtualCurrency(CURRENCY_GEM, amount, source) {}
};
struct EarnEnergy : EarnVirtualCurrency {
    EarnEnergy(int amount, const std::string& source) : EarnVirtualCurrency(CURRENCY_ENERGY, amount, source) {}
};

// Levels. Whether the player was still in the level when it ended is not reported.
struct LevelStart : AnalyticGameEvent {
    explicit LevelStart(const CurrentLevelData& levelInfo);
};
struct LevelEnd : AnalyticGameEvent {
    LevelEnd(const CurrentLevelData& levelInfo, int result, bool inGame);
};
struct LevelCompleted : LevelEnd {
    explicit LevelCompleted(const CurrentLevelData& levelInfo) : LevelEnd(levelInfo, 1, true) {}
};
struct LevelFailed : LevelEnd {
    LevelFailed(const CurrentLevelData& levelInfo, bool inGame) : LevelEnd(levelInfo, 0, inGame) {}
};
struct LevelAbandoned : LevelEnd {
    LevelAbandoned(const CurrentLevelData& levelInfo, bool inGame) : LevelEnd(levelInfo, -1, inGame) {}
};
struct LevelBehaviour : AnalyticGameEvent {
    LevelBehaviour(const std::string& level_name, const std::string& action, const std::string& place, int game_time,
                   const std::string& statistics)
        : AnalyticGameEvent("level_behaviour", {{"level_name", level_name},
                                                {"action", action},
                                                {"place", place},
                                                {"game_time", game_time},
                                                {"statistics", statistics}}) {}
};
struct FeedbackLevel : AnalyticGameEvent {
    FeedbackLevel(const std::string& level_name, const std::string& option_selected)
        : AnalyticGameEvent("feedback_level", {{"level_name", level_name}, {"option_selected", option_selected}}) {}
};

// Progress at home
struct UnlockAchievement : AnalyticGameEvent {
    explicit UnlockAchievement(const std::string& achievementId)
        : AnalyticGameEvent("unlock_achievement", {{"achievement_id", achievementId}}) {}
};
struct AchievementCompleted : UnlockAchievement {
    explicit AchievementCompleted(const std::string& achievementId)
        : UnlockAchievement("ACHIEVEMENT_" + achievementId) {}
};
struct QuestCompleted : UnlockAchievement {
    explicit QuestCompleted(const std::string& questId) : UnlockAchievement("QUEST_" + questId) {}
};
struct UnlockZone : AnalyticGameEvent {
    explicit UnlockZone(const std::string& areaId) : AnalyticGameEvent("unlock_zone", {{"zone_id", areaId}}) {}
};
struct AdoptDog : AnalyticGameEvent {
    AdoptDog(int dogID, bool /*dogHasBeenAdoptedBefore*/)
        : AnalyticGameEvent("unlock_dog", {{"dog_id", std::to_string(dogID)}}) {}
};
struct CollectDailyReward : AnalyticGameEvent {
    explicit CollectDailyReward(const std::string& rewardId)
        : AnalyticGameEvent("claim_dailyrewards", {{"dailyrewards_id", rewardId}}) {}
};

// Events around the levels
struct UnlockWaglyPassLevel : AnalyticGameEvent {
    UnlockWaglyPassLevel(int olderLevel, int newLevel, bool premium, const std::string& passName)
        : AnalyticGameEvent("wagly_pass_level", {{"older_level", olderLevel},
                                                 {"new_level", newLevel},
                                                 {"premium", premium ? 1 : 0},
                                                 {"pass_name", passName}}) {}
};
struct UnlockLevelQuestLevel : AnalyticGameEvent {
    UnlockLevelQuestLevel(int olderLevel, int newLevel)
        : AnalyticGameEvent("level_quest_single_player", {{"older_level", olderLevel}, {"new_level", newLevel}}) {}
};

// The application
struct FirstInitialCheck : AnalyticGameEvent {
    explicit FirstInitialCheck(const std::string& check_id);    // numbers the checks of a run from 0
};
struct OpenedByNotificationEvent : AnalyticGameEvent {
    OpenedByNotificationEvent() : AnalyticGameEvent("start_from_notification") {}
    explicit OpenedByNotificationEvent(const std::string& intentData)
        : AnalyticGameEvent("start_from_notification", {{"notification_id", intentData}}) {}
};
struct SocialAction : AnalyticGameEvent {
    explicit SocialAction(const std::string& socialActionID)
        : AnalyticGameEvent("social_action", {{"social_action_id", socialActionID}}) {}
};
struct UserAction : AnalyticGameEvent {
    explicit UserAction(const std::string& action_id) : AnalyticGameEvent("user_action", {{"action_id", action_id}}) {}
};

}    // namespace AnalyticEvents

}    // namespace game
