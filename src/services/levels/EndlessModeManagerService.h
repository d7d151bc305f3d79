#pragma once

#include "app/services/LoadableComponent.h"
#include "data/EndlessModeSets.h"

namespace game {

class SavegameManagerService;

// After the campaign the player replays levels without end, along a track of prizes: sets of phases, each of which
// pays after a number of wins.
class EndlessModeManagerService : public LoadableComponent {
public:
    using Prizes = std::vector<ProductReceived>;

    void Execute() override;

    bool CanEndlessModeBePlayed() const;
    bool IsEndlessMode() const { return CanEndlessModeBePlayed(); }

    int PendingIdLevelToPass() const;     // the level chosen for the next game, or -1
    void PendingIdLevelToPass(int id);    // and saves

    // The track. Beyond its end there is no set, no phase and no prize: null.
    const std::vector<EndlessModeSet>& InfiniteModeSets() const { return endlessEndlessModeSets->infiniteModeSetsList; }
    const EndlessModeSet* GetRewardsOfSet(int set) const;
    const Prizes* GetReward(int phase, int set) const;
    const EndlessModeSet* GetCurrentSet() const;
    const EndlessModePhase* GetCurrentPhase() const;
    const Prizes* GetCurrentReward() const;
    bool ExistsAvailableRewards() const { return GetCurrentReward() != nullptr; }
    bool PlayerHasCompletedCurrentSetOfPhases() const;

    // Counts a win and saves. The one that completes a phase grants its prizes, which are returned, and moves on.
    const Prizes* CountWonLevel();
    void UpdateCurrentPhase();    // on to the next; saves
    void UpdateCurrentSet();      // doesn't save

    EndlessModeSets* endlessEndlessModeSets = nullptr;

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &EndlessModeManagerService::endlessEndlessModeSets>(list);
    }

private:
    SavegameManagerService* savegameManager = nullptr;
};

}    // namespace game
