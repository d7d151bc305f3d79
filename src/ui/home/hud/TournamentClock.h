#pragma once

#include "data/Engine.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

namespace game {

// Shows in the label on its object how much is left of the player's hour, until it is over. It rests while it is hidden.
class TournamentClock : public Component {
public:
    void Start();

    Event<> OnEnded;

    void OnFrame() override;

private:
    TimeSpan Show() const;

    bool isRunning = false;
};

}    // namespace game
