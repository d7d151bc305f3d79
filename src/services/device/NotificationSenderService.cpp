#include "NotificationSenderService.h"

#include "app/services/CoroutineExecutioner.h"
#include "app/services/ServiceLocator.h"
#include "data/WaglyConstants.h"
#include "engine/base/Clock.h"
#include "engine/base/Translations.h"
#include "services/analytics/AnalyticsService.h"
#include "services/economy/LivesManagerService.h"
#include "services/rewards/DailyRewardsManagerService.h"
#include "services/save/SavegameManagerService.h"

namespace game {

using namespace WaglyConstants;

static const TypeTable notificationSenderTypes{
    Type::Of<NotificationSenderService, LoadableComponent>("Services.NotificationSenderService")};

constexpr const char* permission = "android.permission.POST_NOTIFICATIONS";

static platform::Notifications& Center() { return The<platform::Device>().notifications; }

// ---- Start

void NotificationSenderService::Execute() {
    LoadableComponent::Execute();
    auto& system = The<platform::Device>().system;
    if (!system.HasPermission(permission)) system.RequestPermission(permission);
    if (auto intentData = Center().OpenedBy()) {
        LogInfo("[NotificationManager] opened by notification " + *intentData);
        Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::OpenedByNotificationEvent(*intentData));
    }
    Service<CoroutineExecutioner>().StartChildCoroutine(WaitForNotificationCenter());
}

Routine NotificationSenderService::WaitForNotificationCenter() {
    for (bool isReady = false; !isReady;) {
        isReady = Center().Initialize();
        co_await Seconds{1};
    }
    ContinueLogic();
}

void NotificationSenderService::ContinueLogic() {
    CancelOldNotifications();
    RegisterChannel(channelId, "WaglyDogChannel", Importance::High, "WaglyDogChannelDescription");
}

void NotificationSenderService::RegisterChannel(const std::string& channelID, const std::string& channelName,
                                                Importance importance, const std::string& description) {
    Center().RegisterChannel({.id = channelID,
                              .name = channelName,
                              .description = description,
                              .importance = importance,
                              .showsBadge = true});
}

void NotificationSenderService::CancelNotifications(bool cancelDisplayed) {
    Center().CancelScheduled();
    if (cancelDisplayed) Center().CancelDisplayed();
}

// ---- Reminders

void NotificationSenderService::SendNotification(const std::string& title, const std::string& text, DateTime fireTime,
                                                 const std::string& intentData) {
    Center().Schedule(channelId, {title, text, fireTime, "icon_game_small", "icon_game_large", intentData});
}

void NotificationSenderService::SendNotification(const std::string& title, const std::string& text, int inHours,
                                                 const std::string& intentData) {
    SendNotification(title, text, The<Clock>().LocalNow() + TimeSpan::FromHours(inHours), intentData);
}

void NotificationSenderService::SendNotification(const std::string& title, const std::string& text, double inMinutes,
                                                 const std::string& intentData) {
    SendNotification(title, text, The<Clock>().LocalNow() + TimeSpan::FromSeconds(inMinutes * 60), intentData);
}

// The texts are translated now, as nobody can do it later.
void NotificationSenderService::Remind(LocalNotificationCategories category, DateTime fireTime, const char* title,
                                       const char* text) {
    SendNotification(Translate(title), Translate(text), fireTime, std::string(NameOf(category)));
}

void NotificationSenderService::SendLocalNotificationAfterCollectReward() {
    auto& last = Service<SavegameManagerService>().DailyRewardCollected();
    if (!last || !Service<DailyRewardsManagerService>().IsUnlocked()) return;
    auto next = last->timestampDate + TimeSpan::FromHours(HoursPastToSendNotificationAfterPlayerClaimsDailyReward);
    if (next > The<Clock>().LocalNow())
        Remind(LocalNotificationCategories::DailyRewardNotification, next, "NotificationTitleKeyId1",
               "NotificationDailyRewardTitleKeyId");
}

void NotificationSenderService::SendNotificationsWhenPlayerClosesApp() {
    CancelOldNotifications();
    SendLocalNotificationAfterCollectReward();

    auto& lives = Service<LivesManagerService>();
    bool isFull = lives.IsLiveCountMaximum();
    double untilFull = lives.livesRegenerationMinutes * (lives.MaxRechargeableLives() - lives.GetLives()) / 60.0;

    struct Reminder {
        double hours;    // from now
        const char *title, *text;
    };
    const std::vector<Reminder> allLives = {{HoursPastToSendFirstNotificationIfPLayerHasAllLivesAfterExiting,
                                             "NotificationTitleKeyId6", "NotificationPlayerHavingAllLivesTitleKeyId1"},
                                            {HoursPastToSendSecondNotificationIfPLayerHasAllLivesAfterExiting,
                                             "NotificationTitleKeyId6", "NotificationPlayerHavingAllLivesTitleKeyId2"},
                                            {HoursPastToSendThirdNotificationIfPLayerHasAllLivesAfterExiting,
                                             "NotificationTitleKeyId6", "NotificationPlayerHavingAllLivesTitleKeyId3"}};
    const std::vector<Reminder> missingLives = {
        {untilFull, "NotificationTitleKeyId2", "NotificationPlayerNotHavingLivesWhenItIsRegeneratedTitleKeyId1"},
        {untilFull + HoursPastToSendNotificationAfterLivesBeingRegenerated, "NotificationTitleKeyId3",
         "NotificationPlayerNotHavingLivesWhenItIsRegeneratedTitleKeyId2"},
        {HoursPastToSendFirstNotificationAboutHelpingRovo, "NotificationTitleKeyId4",
         "NotificationPlayerNotHavingLivesWhenItIsRegeneratedTitleKeyId3"},
        {HoursPastToSendSecondNotificationAboutHelpingRovo, "NotificationTitleKeyId5",
         "NotificationPlayerNotHavingLivesWhenItIsRegeneratedTitleKeyId4"}};

    using enum LocalNotificationCategories;
    for (auto& [hours, title, text] : isFull ? allLives : missingLives)
        Remind(isFull ? ExitingWithAllLives : ExitingWithoutAllLives,
               The<Clock>().LocalNow() + TimeSpan::FromHours(hours), title, text);
}

}    // namespace game
