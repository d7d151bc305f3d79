#pragma once

#include "data/Engine.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

namespace game {

// Counts down in the label on its object, a second at a time, until it runs out. It rests while it is hidden.
class TournamentClock : public Component {
public:
    void Set(TimeSpan time);
    void Start();

    Event<> OnEnded;    // at the first tick that leaves no time

    void OnFrame() override;

private:
    TimeSpan left;
    double sinceTick = 0;    // in seconds; the rest is carried over, or an hour would end late
    bool isRunning = false;
};

}    // namespace game
