#pragma once

#include "app/services/LoadableComponent.h"
#include "liveops/events/ISinglePlayerEvent.h"

namespace game {

struct SinglePlayerEventData {
    DataAsset* eventDataAssets = nullptr;    // a service that is an ISinglePlayerEvent
    SinglePlayerEventType type{};
    static Members Fields(auto list) {
        return Named<&SinglePlayerEventData::eventDataAssets, &SinglePlayerEventData::type>(list);
    }
};

// The events that run beside the levels. A level tells its moments here, and they are passed on to those that run:
//
//     events.LevelStarted();
//     events.FirstMoveMade();
//     events.LevelWon();    // or LevelLost; without a move LevelLeftWithoutMoving
class SinglePlayerEventsService : public LoadableComponent {
public:
    void Execute() override;    // throws for an entry that is no event, and for two of one type

    // Both follow the order of eventDataList.
    std::vector<ISinglePlayerEvent*> GetEvents() const;
    std::vector<SinglePlayerEventType> GetEventsType() const;
    ISinglePlayerEvent& GetService(SinglePlayerEventType variableType) const;    // throws for one that isn't listed
    bool AnyEventIsActive() const;

    void LevelStarted() const;
    void FirstMoveMade() const;
    void LevelWon() const;    // after MaxLevelWon has risen; counts for the season pass too
    void LevelLost() const;
    void LevelLeftWithoutMoving() const;

    // What the player would lose by giving up the level now: first in the events, then in the season pass.
    std::vector<LossAversionInfo> GetLossesToShow() const;

    std::vector<SinglePlayerEventData> eventDataList;

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &SinglePlayerEventsService::eventDataList>(list);
    }

private:
    struct Entry {
        SinglePlayerEventType type;
        ISinglePlayerEvent* event;
    };
    void TellRunningEvents(void (ISinglePlayerEvent::*hook)()) const;

    std::vector<Entry> entries;
};

}    // namespace game
