#pragma once

#include "app/services/LoadableComponent.h"
#include "data/Streak.h"
#include "liveops/events/ISinglePlayerEvent.h"

namespace game {

// Counts the levels won in a row. The longer the streak, the more special tiles the next level begins with.
class StreakEventService : public LoadableComponent, public ISinglePlayerEvent {
public:
    // The length of the streak. Changing it saves.
    int GetNumberStreak() const;
    int GetMaximumStreakNumber() const { return static_cast<int>(streakDataList.size()) - 1; }
    void IncreaseStreak();
    void OverrideNumberStreak(int newStreak);
    void ResetStreak() { OverrideNumberStreak(0); }

    // Its prizes and pictures. These throw for a number that the lists don't have.
    const StreakData& GetStreakDataByStreakNumber(int number) const;
    const StreakData& GetCurrentStreakData() const { return GetStreakDataByStreakNumber(GetNumberStreak()); }
    const SpriteReference& GetSpriteDataByStreakNumber(int number) const;
    const std::vector<SpriteReference>& GetPrizesSpritesByCurrentStreakNumber() const;
    const Match3StreakBagData& GetMatch3SpriteDataByCurrentStreakNumber() const;    // there is no bag for 0
    StreakSpriteViewData GetViewData() const;
    void StoreCurrentStreakPrizes();

    // The streak's part in a level
    SinglePlayerEventType GetEventType() const override { return SinglePlayerEventType::Streak; }
    bool IsActive() const override;
    bool IsOnDate() const override { return true; }
    bool HasBeenActiveForAtLeastOneLevel() const override;
    bool NeedToShowInfoInOutOfMovementPopup() const override;
    LossAversionInfo GetInfoToShow() const override { return {loseProgressLocKey, -1, loseProgressSprite}; }
    void DoActionBeforeEnteringLevel() override { beforeLevel = GetNumberStreak(); }
    void DoActionAfterFirstMovementInLevel() override { ResetStreak(); }
    void DoActionAfterCompletingALevel() override;
    void DoActionAfterExitingALevelWithoutMoving() override { OverrideNumberStreak(beforeLevel); }
    void PlayerHasExitedLevel() override;

    std::vector<PrizesByTileTypeData*> CurrentStreakPrizes;    // what the next level drops on its board

    std::vector<StreakData> streakDataList;                   // one for each length of the streak, from 0
    std::vector<Match3StreakBagData> match3StreakDataList;    // one for each length of the streak, from 1
    int activationLevel = 20;                                 // the player has to have won it
    bool forceActivation = false;                             // for developers
    std::string loseProgressLocKey;
    SpriteReference loseProgressSprite;

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &StreakEventService::streakDataList, &StreakEventService::match3StreakDataList,
                      &StreakEventService::activationLevel, &StreakEventService::forceActivation,
                      &StreakEventService::loseProgressLocKey, &StreakEventService::loseProgressSprite>(list);
    }

private:
    int beforeLevel = 0;
};

}    // namespace game
