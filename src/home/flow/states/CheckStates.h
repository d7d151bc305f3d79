#pragma once

#include "home/flow/states/BaseHomeState.h"

// The steps of an arrival that may open a popup. With nothing to show they go on at once.
namespace game {

class DailyRewardPopup;
struct CloudMessageRewardItem;
struct DailyRewardItem;

class CheckDailyRewardState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void OnCollectHandler(const DailyRewardItem& item);

    Ref<DailyRewardPopup> dailyRewardPopup;
};

// Thanks the player for installing a newer version. That is noted with the reward, which so comes once.
class UpdateGameRewardState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;

    static constexpr int rewardCoins = 1000;

private:
    static bool RequireUpdateReward();
    static void NoteVersion();
    void OnCollectHandler(const std::vector<CloudMessageRewardItem>& items);
};

class RateAppState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

}    // namespace game
