#pragma once

#include "services/analytics/AnalyticEvents.h"

namespace game {

// Where every part of the game tells what happened. An event is used up by it:
//
//     Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::SpendCoins(50, "DOG_3"));
class IAnalyticListener {
public:
    virtual ~IAnalyticListener() = default;

    // The generic parameters tell how the player stands.
    virtual void RecordEvent(AnalyticGameEvent&& event, bool addGenericParameters = true) = 0;

    // A step of the player's first hours: each is recorded once.
    virtual void RecordFTUE(AnalyticEvents::FtueLandmark&& landmark) = 0;
};

}    // namespace game
