#pragma once

#include "app/services/LoadableComponent.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Routine.h"
#include "platform/Device.h"

namespace game {

// Reminders that the device shows while the player is away.
class INotificationSenderService {
public:
    using Importance = platform::NotificationChannel::Importance;

    virtual ~INotificationSenderService() = default;

    // The intent data comes back when the player opens the game by the notification.
    virtual void SendNotification(const std::string& title, const std::string& text, DateTime fireTime,
                                  const std::string& intentData) = 0;
    virtual void SendNotificationsWhenPlayerClosesApp() = 0;    // in place of all that were scheduled before
    virtual void SendLocalNotificationAfterCollectReward() = 0;
    virtual void RegisterChannel(const std::string& channelID, const std::string& channelName, Importance importance,
                                 const std::string& description) = 0;
    virtual void CancelNotifications(bool cancelDisplayed) = 0;
};

// What the statistics know a notification by.
enum class LocalNotificationCategories { DailyRewardNotification, ExitingWithoutAllLives, ExitingWithAllLives };

class NotificationSenderService : public LoadableComponent, public INotificationSenderService {
public:
    static constexpr const char* channelId = "channel_id";

    void Execute() override;
    std::vector<std::type_index> Interfaces() const override { return {typeid(INotificationSenderService)}; }

    void SendNotification(const std::string& title, const std::string& text, DateTime fireTime,
                          const std::string& intentData) override;
    void SendNotification(const std::string& title, const std::string& text, int inHours,
                          const std::string& intentData);
    void SendNotification(const std::string& title, const std::string& text, double inMinutes,
                          const std::string& intentData);
    void SendNotificationsWhenPlayerClosesApp() override;
    void SendLocalNotificationAfterCollectReward() override;
    void RegisterChannel(const std::string& channelID, const std::string& channelName, Importance importance,
                         const std::string& description) override;
    void CancelNotifications(bool cancelDisplayed) override;
    void CancelOldNotifications() { CancelNotifications(false); }

private:
    void Remind(LocalNotificationCategories category, DateTime fireTime, const char* title, const char* text);
    Routine WaitForNotificationCenter();
    void ContinueLogic();
};

}    // namespace game
