#pragma once

#include "app/services/LoadableComponent.h"
#include "data/SeasonPass.h"
#include "liveops/events/ISinglePlayerEvent.h"

#include <memory>

namespace game {

struct AdoptedDog;
struct Dog;
struct WaglyPassLiveOpData;

// The season pass: won levels lead from phase to phase, each with a free reward and one for those who have activated
// the pass. A season's dates are read once in a run, when the remote values have come. Whatever changes the progress
// saves.
class WaglyPassLiveOpService : public LoadableComponent, public IExecutableAfterRemoteConfig {
public:
    void Execute() override;
    void ExecuteAfterRemoteConfig() override;

    // The season
    bool IsActive() const;
    bool CanShowTokens() const;    // not after the level that made the pass active: it didn't count
    bool HasBeenShownBefore() const;
    bool HaveCompletedTutorial() const;
    void EndEarlierSeason();    // its rewards that wait are granted
    void UpdateStartDate();     // the first one stays
    void StartLiveOp();
    void Reset();
    std::shared_ptr<const WaglyPassLiveOpViewData> GetActiveWaglyPassLiveOp() const { return viewData; }    // or null
    WaglyPassLiveOpData& GetWaglyPassLiveOpStatusInfo() const;

    // Its catalogue
    const std::vector<WaglyPassLiveOpPhaseData>& GetPhases() const { return waglyPassLiveOpSO->phases; }
    int GetPhasesCount() const { return static_cast<int>(GetPhases().size()); }
    const std::string& GetPassName() const { return waglyPassLiveOpSO->passName; }
    Bundle* GetPassBundle() const { return waglyPassLiveOpSO->passBundle; }
    const ProductReceived& GetGrandPrizeProductReceived() const { return waglyPassLiveOpSO->grandPrizeProductReceived; }
    const ProductReceived& GetFreeReward(int phase) const { return GetPhases().at(phase).freeReward; }
    const ProductReceived& GetPassReward(int phase) const { return GetPhases().at(phase).passReward; }
    ProductReceived GetProductReceivedInFreePhase(int phase) const { return GetFreeReward(phase); }
    ProductReceived GetProductReceivedInPassPhase(int phase) const;    // a dog is that of this season
    const Dog* GetExclusiveDog() const;                                // null if the remote values name an unknown dog
    DogType GetExclusiveDogType() const;
    int CountDogsToWin() const;    // exclusive dogs of all seasons that the player never had

    // Levels
    void DoActionAfterCompletingALevel();
    int GetCurrentPhase() const;
    int GetBeatenLevelsInCurrentPhase() const;
    int GetRemainingLevelsToUpdateCheckpoint() const;
    bool NeedToShowInfoInOutOfMovementPopup() const;
    LossAversionInfo GetInfoToShow() const;

    // Claiming grants a reward and records that. What isn't due is neither granted nor recorded.
    void ClaimFreeReward(int phase);
    std::shared_ptr<AdoptedDog> ClaimPassReward(int phase);    // a dog that is still to be brought into the yard
    void ClaimGrandPrize();

    bool CanFreeRewardBeClaimed(int phase) const;
    bool CanPassRewardBeClaimed(int phase) const;    // doesn't ask whether the pass is activated
    bool CanGrandPrizeBeClaimed() const;
    int GetQuantityOfRewardsToClaim() const;
    const std::vector<int>& GetClaimedFreeRewards() const;
    const std::vector<int>& GetClaimedPassRewards() const;
    bool GetGrandPrizeClaimed() const;
    void SaveClaimedFreeReward(int phase);
    void SaveClaimedPassReward(int phase);
    void SaveGrandPrizeClaimed();

    // The activated pass. Its moves and boosters end with the season, its lives with the start of the next.
    void SavePassActivated();
    bool GetPassActivated() const;
    void SetExtraMoves(int moves);    // in place of those before
    int GetExtraMoves() const;
    int GetBoosterMultiplier() const;
    void UpgradeMaxLives();
    void RestoreMaxLives();

    WaglyPassLiveOpSO* waglyPassLiveOpSO = nullptr;
    bool forceEventStatus = false;                      // for developers: active whatever the date and level
    std::string testEndDate = "03/26/2024 00:00:00";    // the season's end while forceEventStatus is set

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &WaglyPassLiveOpService::waglyPassLiveOpSO,
                      &WaglyPassLiveOpService::forceEventStatus, &WaglyPassLiveOpService::testEndDate>(list);
    }

private:
    WaglyPassLiveOpData& Saved() const { return GetWaglyPassLiveOpStatusInfo(); }
    bool BelongsToEarlierSeason() const;    // what is saved
    void Grant(const ProductReceived& reward, int phase) const;
    void ReportPhase(int phase) const;

    std::shared_ptr<const WaglyPassLiveOpViewData> viewData;
    Connection purchases;
};

}    // namespace game
