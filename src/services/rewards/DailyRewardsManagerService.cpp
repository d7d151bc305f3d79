#include "DailyRewardsManagerService.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "services/analytics/AnalyticsService.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/CloudCopy.h"
#include "services/save/SavegameManagerService.h"
#include "services/time/Calendar.h"

namespace game {

static const TypeTable dailyRewardsTypes{
    Type::Of<DailyRewardsManagerService, LoadableComponent>("Services.DailyRewardsManagerService")};

constexpr TimeSpan longestBreak = TimeSpan::FromHours(48);

const DailyRewardItem& DailyRewardInfo::GetDailyRewardItem() const {
    auto& items = CurrentDailyReward->dailyRewardItemList;
    return items[std::min(static_cast<std::size_t>(CurrentDay), items.size() - 1)];
}

void DailyRewardsManagerService::Execute() {
    LoadableComponent::Execute();
    savegameManager = &Service<SavegameManagerService>();
    replacements = savegameManager->OnSavegameReplaced.Subscribe(this, &DailyRewardsManagerService::RepairStreak);
    RepairStreak();
    if (std::exchange(forceResetDailyReward, false)) ResetDailyReward();
}

// ---- The streak

// Old savegames have no streak. A claim far in the future was made by a wrong clock: it counts as today's, or no reward
// would come until then.
void DailyRewardsManagerService::RepairStreak() {
    auto& streak = savegameManager->DailyRewardCollected();
    if (!streak) streak = DailyRewardCollected::Create();
    else if (LiesAhead(streak->timestampDate, anyJourney)) streak->timestampDate = The<Clock>().LocalNow();
}

DailyRewardCollected& DailyRewardsManagerService::Streak() const { return *savegameManager->DailyRewardCollected(); }

int DailyRewardsManagerService::DaysInRow() const {
    return NeedResetDailyReward() ? 0 : std::clamp(Streak().totalDays, 0, std::numeric_limits<int>::max() - 1);
}

// A clock that was set back brings no new day.
bool DailyRewardsManagerService::IsNewDay() const {
    return The<Clock>().LocalNow().Date() > Streak().timestampDate.Date();
}

bool DailyRewardsManagerService::IsUnlocked() const { return savegameManager->MaxLevelWon() >= minLevelDailyReward; }

bool DailyRewardsManagerService::HasDailyReward() {
    RepairStreak();
    return IsNewDay() && IsUnlocked();
}

bool DailyRewardsManagerService::NeedResetDailyReward() const {
    return Streak().timestampDate < The<Clock>().LocalNow() - longestBreak;
}

void DailyRewardsManagerService::ResetDailyReward() { Streak().totalDays = 0; }

bool DailyRewardsManagerService::CollectDailyReward(const DailyRewardItem& item) {
    if (!IsNewDay()) return false;
    The<CloudCopy>().ByItself([&] {    // no loss if the cloud's copy replaces this one: it offers the reward again
        auto& streak = Streak();
        streak.totalDays = DaysInRow() + 1;
        streak.timestampDate = The<Clock>().LocalNow();
        Service<AnalyticsService>().Analytics().RecordEvent(
            AnalyticEvents::CollectDailyReward(std::to_string(GetDailyRewardId(item) + 1)));
        Service<ProductReceivedManagerService>().AddProductReceivedList(
            item.productReceived,
            {.itemCollectedSource = ItemCollectedSource::DAILYREWARD, .useTrailsToIncrementCoinsQuantity = true});
        savegameManager->Save();
    });
    return true;
}

// ---- The calendar

// Behind the calendar's end its last collection is played once more.
std::optional<DailyRewardInfo> DailyRewardsManagerService::GetCurrentDailyInfo() const {
    int day = DaysInRow();
    const DailyRewardCollection* last = nullptr;
    for (auto& collection : dailyRewardCollectionList) {
        int days = static_cast<int>(collection.dailyRewardItemList.size());
        if (day < days) return DailyRewardInfo{&collection, day};
        day -= days;
        if (days > 0) last = &collection;
    }
    return last ? std::optional(DailyRewardInfo{last, day}) : std::nullopt;
}

const DailyRewardCollection* DailyRewardsManagerService::GetCurrentDailyRewardCollection() const {
    return dailyRewardCollectionList.empty() ? nullptr : &dailyRewardCollectionList.front();
}

int DailyRewardsManagerService::GetDailyRewardId(const DailyRewardItem& item) const {
    if (auto* collection = GetCurrentDailyRewardCollection())
        for (int id = 0; id < std::ssize(collection->dailyRewardItemList); ++id)
            if (&collection->dailyRewardItemList[id] == &item) return id;
    return 0;
}

}    // namespace game
