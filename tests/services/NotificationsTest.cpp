/*
 * Tests which reminders are scheduled when the player leaves the game, and that they are gone once
 * the player is back. The fixture stops the clock's start at a fixed morning and starts the
 * services for lives and daily rewards, from whose state the sender works out its times. Each test
 * starts the sender itself, since one of them has to prepare the device first. Reminders() turns
 * the device's schedule into short texts that can be compared.
 */
#include "services/device/NotificationSenderService.h"
#include "services/economy/LivesManagerService.h"
#include "services/rewards/DailyRewardsManagerService.h"
#include "tests/services/StartedGame.h"

#include <gmock/gmock.h>

namespace game {

using testing::ElementsAre;

struct NotificationsTest : testing::Test {
    NotificationsTest() {
        game.Start<LivesManagerService>("lives-manager");
        game.Start<DailyRewardsManagerService>("daily-rewards-manager");
        // High enough for daily reward reminders; with 2 there are none.
        game.progress.MaxLevelWon() = 10;
    }

    // The day of the month, the time and the kind of each reminder.
    std::vector<std::string> Reminders() const {
        std::vector<std::string> reminders;
        for (auto& [channel, notification] : device.notifications.Schedule()) {
            EXPECT_EQ(channel, "channel_id");
            // The text has the day at index 3 and the time from index 11. Cutting from 10 takes
            // the blank along, which gives "07 07:00".
            reminders.push_back(notification.fireTime.ToText().substr(3, 2) +
                                notification.fireTime.ToText().substr(10, 6) + " " + notification.data);
        }
        return reminders;
    }

    StartedGame game{{}, DateTime::Of(2024, 5, 6, 10)};
    platform::LocalDevice& device = The<platform::LocalDevice>();
};

TEST_F(NotificationsTest, ThePlayerIsRemindedOfLivesAndRewards) {
    auto& sender = game.Start<NotificationSenderService>("notification-sender");
    // Collected at 07:00 on the 6th, so the next reward is due 24 hours later, on the 7th at
    // 07:00.
    game.progress.DailyRewardCollected()->timestampDate = DateTime::Of(2024, 5, 6, 7);
    for (int lives : {5, 6}) {    // one too many comes from a life that came back during a level
        game.progress.Lives() = lives;
        // Each call replaces the earlier schedule, so the lists don't grow from one step to the
        // next.
        sender.SendNotificationsWhenPlayerClosesApp();
        EXPECT_THAT(Reminders(), ElementsAre("07 07:00 DailyRewardNotification", "07 10:00 ExitingWithAllLives",
                                             "08 10:00 ExitingWithAllLives", "09 10:00 ExitingWithAllLives"));
    }
    game.progress.MaxLevelWon() = 2;
    sender.SendNotificationsWhenPlayerClosesApp();
    EXPECT_EQ(Reminders().size(), 3u) << "a beginner gets no daily reward";
    game.progress.MaxLevelWon() = 10;
    // 3 lives are missing at 30 minutes each, so they are full 90 minutes after 10:00, at 11:30.
    game.progress.Lives() = 2;
    sender.SendNotificationsWhenPlayerClosesApp();
    EXPECT_THAT(Reminders(), ElementsAre("07 07:00 DailyRewardNotification", "06 11:30 ExitingWithoutAllLives",
                                         "07 11:30 ExitingWithoutAllLives", "08 10:00 ExitingWithoutAllLives",
                                         "09 10:00 ExitingWithoutAllLives"));

    // 24 hours after this is 09:00 on the 6th, already past at 10:00, so only the 4 reminders
    // about lives remain.
    game.progress.DailyRewardCollected()->timestampDate = DateTime::Of(2024, 5, 5, 9);
    sender.SendNotificationsWhenPlayerClosesApp();
    EXPECT_EQ(Reminders().size(), 4u) << "the daily reward is already there";
}

TEST_F(NotificationsTest, TheNotificationCenterIsAwaited) {
    // The device has to be set up before the sender starts, because the start already reads what
    // opened the game.
    device.notifications.initializes = false;
    device.notifications.openedBy = "ExitingWithAllLives";
    auto& sender = game.Start<NotificationSenderService>("notification-sender");
    EXPECT_THAT(game.Reported(), ElementsAre("start_from_notification ExitingWithAllLives"));
    // Scheduling must work before the notification center is ready: the permission is asked for
    // and the reminders are kept, but no channel exists yet.
    sender.SendNotificationsWhenPlayerClosesApp();
    game.Run(3);
    EXPECT_TRUE(device.system.permissions.contains("android.permission.POST_NOTIFICATIONS"));
    EXPECT_TRUE(device.notifications.channels.empty());
    EXPECT_FALSE(Reminders().empty());

    // As soon as the center is ready, the sender makes its channel and clears the reminders.
    device.notifications.initializes = true;
    game.Run(3);
    EXPECT_TRUE(device.notifications.channels.contains("channel_id"));
    EXPECT_TRUE(Reminders().empty()) << "the player is back";
}

}    // namespace game
