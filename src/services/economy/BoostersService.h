#pragma once

#include "app/services/LoadableComponent.h"
#include "data/BoosterInfo.h"

namespace game {

class SavegameManagerService;
struct BoosterCharge;

// The boosters that the player can choose before a level: how many there are, which are locked, which are unlimited for
// a time, and which are chosen for the next level.
class BoostersService : public LoadableComponent {
public:
    void Execute() override;

    const BoosterInfo* GetBoosterInfo(BoosterType type) const { return boosterInfoList->GetBoosterInfo(type); }

    // None of these saves.
    int GetBoosterNumCharges(BoosterType type) const;
    void SetBoosterCharges(BoosterType type, int charges);
    void AddBoosterCharges(BoosterType type, int charges);
    void UseBoosterCharge(BoosterType type);

    bool IsBoosterLocked(BoosterType type) const;    // never again after the first use
    void BoosterHaveBeenUsedForFirstTime(BoosterType type);

    void AddInfiniteTimeOfUseForBooster(BoosterType type, int minutes);    // and saves
    DateTime GetBoosterInfiniteTimeToUse(BoosterType type) const;          // its end; zero when there is none
    bool HasBoosterInfiniteTimeToUse(BoosterType type) const;
    std::vector<BoosterType> GetInfiniteBoosters() const;

    void SwapSelectedBooster(BoosterType type);
    bool IsBoosterSelected(BoosterType type) const;
    const std::vector<BoosterType>& GetSelectedBoosters() const { return selectedBoosters; }
    void CleanSelectedBoosters();

    // Begins the next level with these. They cost nothing until its first move, so that it can be left or begun anew for
    // nothing; until then they stay selected.
    void TakeIntoLevel(const std::vector<BoosterType>& boosters);
    void PayForTaken();    // uses a charge of each taken booster that isn't unlimited, and saves; once for each level

    BoosterInfoList* boosterInfoList = nullptr;

    static Members Fields(auto list) { return Extend<LoadableComponent, &BoostersService::boosterInfoList>(list); }

private:
    BoosterCharge* Find(BoosterType type) const;

    SavegameManagerService* savegameManager = nullptr;
    std::vector<BoosterType> selectedBoosters, unpaidBoosters;
    Connection replacements;
};

}    // namespace game
