#pragma once

#include "liveops/events/SinglePlayerEventsService.h"
#include "liveops/levelquest/LevelQuestEventService.h"
#include "liveops/microquest/MicroQuestEventService.h"
#include "liveops/roadmap/RoadMapsService.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "liveops/streak/StreakEventService.h"
#include "services/shop/PurchaseManagerService.h"
#include "tests/services/economy/ShippedGame.h"

namespace game {

// The shipped game's events, told what a level and the yard would tell them. It begins on Monday, 6 May 2024.
struct LiveGame : ShippedGame {
    static auto& Events() { return Service<SinglePlayerEventsService>(); }
    static auto& Journey() { return Service<LevelQuestEventService>(); }
    static auto& Streak() { return Service<StreakEventService>(); }
    static auto& Quests() { return Service<MicroQuestEventService>(); }
    static auto& Quest() { return *Quests().GetActiveEventData(); }
    static auto& Pass() { return Service<WaglyPassLiveOpService>(); }
    static auto& RoadMap() { return Service<RoadMapsService>(); }
    static auto& Shop() { return Service<PurchaseManagerService>(); }

    // The events begin in the yard. Answers whether the micro-quest has its bar there.
    static bool Arrive() {
        Pass().EndEarlierSeason();
        Journey().OpenCurrentJourney();
        if (Pass().IsActive() && !Pass().HasBeenShownBefore()) Pass().StartLiveOp();
        return Quests().OpenCurrentQuest();
    }
    static void ArriveWithLevel(int maxLevelWon) {
        Progress().MaxLevelWon() = maxLevelWon;
        Progress().Save();
        Arrive();
    }

    // A level up to its end, in which so many tiles of the quest's kind are cleared.
    static void Play(int tiles = 0) {
        Events().LevelStarted();
        Events().FirstMoveMade();
        if (Quests().IsActive() && !Quest().OldDataStored()) Quest().RetrievedAmountInLevel += tiles;
    }
    static void EndWithWin() {
        ++Progress().MaxLevelWon();
        Progress().Save();
        Events().LevelWon();
    }
    static void Win(int levels = 1, int tilesInEach = 0) {
        for (int level = 0; level < levels; ++level) {
            Play(tilesInEach);
            EndWithWin();
        }
    }
    static void Lose() {
        Play();
        Events().LevelLost();
    }

    void Kill() { Reopen(Now()); }
    static std::shared_ptr<Savegame> CopyOfProgress() { return std::make_shared<Savegame>(*Progress().Savegame()); }
};

}    // namespace game
