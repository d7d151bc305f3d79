#pragma once

#include "services/rewards/DailyRewardsManagerService.h"
#include "ui/popups/daily/CollectPopup.h"

namespace engine {
class Label;
}

namespace game {

// One day's leaf of the calendar of daily rewards.
class DailyRewardItemView : public CollectItemView {
public:
    void Init(const DailyRewardItem& item, int day, const Sprite* background);    // the first day is 1
    void SetQuantity();                                                           // days that are past show theirs
    void PlaySound();

    Ref<Label> dayLabel;
};

// The calendar of the daily rewards. Its opener shows it, then calls Init, and closes it when today's is collected.
class DailyRewardPopup : public CollectPopup {
public:
    void Init(const DailyRewardInfo& info);

    Event<const DailyRewardItem&> OnCollect;

    std::vector<Entry<DailyRewardItemView>> list;    // one for each day
    Ref<SceneObject> container;                      // for days whose entry has no container of its own

private:
    void CollectItems() override;
    void HandOver() override { OnCollect.Raise(dailyRewardInfo.GetDailyRewardItem()); }

    DailyRewardInfo dailyRewardInfo;
    std::vector<Ref<DailyRewardItemView>> days;
    Ref<DailyRewardItemView> dailyRewardItemForCollect;
};

}    // namespace game
