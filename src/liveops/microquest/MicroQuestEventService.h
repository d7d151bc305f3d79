#pragma once

#include "app/services/LoadableComponent.h"
#include "liveops/microquest/MicroQuestEvent.h"

#include <memory>

namespace game {

// Holds the quest that levels count for. It has no calendar yet that would open one, so the game doesn't install it.
class MicroQuestEventService : public LoadableComponent {
public:
    bool IsActive() const;
    MicroQuestEvent* GetActiveEventData() const { return currentActiveEvent.get(); }    // null when none is open

    int activationLevel = 20;    // the player has to have won it
    bool forceActivation = false;
    std::unique_ptr<MicroQuestEvent> currentActiveEvent;
};

}    // namespace game
