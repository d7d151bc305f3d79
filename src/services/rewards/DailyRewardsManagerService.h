#pragma once

#include "app/services/LoadableComponent.h"
#include "data/DailyRewards.h"

namespace game {

class SavegameManagerService;
struct DailyRewardCollected;

// Where the player stands in the calendar.
struct DailyRewardInfo {
    const DailyRewardItem& GetDailyRewardItem() const;    // days behind the last one get its reward

    const DailyRewardCollection* CurrentDailyReward = nullptr;
    int CurrentDay = 0;    // the first is 0
};

// One reward for each calendar day on which the player comes. They grow from day to day, and begin again after 48
// hours without a claim.
class DailyRewardsManagerService : public LoadableComponent {
public:
    void Execute() override;

    bool IsUnlocked() const;    // has the player come far enough?
    bool HasDailyReward();
    std::optional<DailyRewardInfo> GetCurrentDailyInfo() const;    // none without a calendar
    bool CollectDailyReward(const DailyRewardItem& item);    // and saves; false if this day's was collected already

    bool NeedResetDailyReward() const;
    void ResetDailyReward();    // doesn't save

    const DailyRewardCollection* GetCurrentDailyRewardCollection() const;    // the first in the calendar, or null
    int GetDailyRewardId(const DailyRewardItem& item) const;                 // its place in the first collection, or 0

    std::vector<DailyRewardCollection> dailyRewardCollectionList;
    int minLevelDailyReward = 10;
    bool forceResetDailyReward = false;    // for testers: begins again when the game starts

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &DailyRewardsManagerService::dailyRewardCollectionList,
                      &DailyRewardsManagerService::minLevelDailyReward,
                      &DailyRewardsManagerService::forceResetDailyReward>(list);
    }

private:
    DailyRewardCollected& Streak() const;
    int DaysInRow() const;
    bool IsNewDay() const;
    void RepairStreak();

    SavegameManagerService* savegameManager = nullptr;
    Connection replacements;
};

}    // namespace game
