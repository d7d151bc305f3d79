#pragma once

#include "data/EventTypes.h"

namespace game {

// The button of a live event in the right-hand column of the yard's screen, where each keeps its place for a whole run.
class IEventButton {
public:
    virtual ~IEventButton() = default;
    virtual LiveOpType GetLiveOpType() const = 0;
};

}    // namespace game
