#pragma once

#include "app/services/LoadableComponent.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Routine.h"

#include <optional>

namespace game {

class SavegameManagerService;

// The player's lives. While some are missing one comes back every half an hour, also while the game is closed; for a
// time they can be unlimited. A level takes one with the first move and gives it back when it is won.
class LivesManagerService : public LoadableComponent {
public:
    void Execute() override;
    void StartRefreshLives();    // once, when all services are there; the first lives come back inside this call
    void RefreshLives();         // gives the lives that are due; runs in every frame after StartRefreshLives

    int GetLives() const;
    int MaxRechargeableLives() const;
    bool IsLiveCountMaximum() const;
    bool InfiniteLivesActivated() const;
    bool CanPlay() const { return GetLives() > 0 || InfiniteLivesActivated(); }
    int LivesRegenerationMinutes() const { return livesRegenerationMinutes; }
    int ElapsedLiveRegenerationSeconds() const { return elapsedLiveRegenerationSeconds; }    // of the next life

    void TellOfLives() const;    // to the counter, for whoever has changed them
    void AddLives(int numLives, bool addedByTimeRecover, bool canSurpassMaximum);
    void SubtractLive();
    void RestoreLive();    // the one that was taken, if any
    bool LifeWasRestored() const { return !currentLiveGenerationStartedTime; }
    void LiveSubtracted(bool value);    // false: the life that the level took won't be given back
    void StartGeneratingLive();

    int livesRegenerationMinutes = 30;    // for one life

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &LivesManagerService::livesRegenerationMinutes>(list);
    }

private:
    Routine KeepRefreshing();

    SavegameManagerService* savegameManager = nullptr;
    int elapsedLiveRegenerationSeconds = 0;
    std::optional<DateTime> currentLiveGenerationStartedTime;    // as it was when the level took a life
    Connection savegameChanges;
};

}    // namespace game
