#pragma once

#include "match3/flow/goals/AbstractLoseCondition.h"

#include <cmath>

namespace game {

// A time in seconds.
class TimeLoseCondition : public AbstractLoseCondition {
public:
    void InitComponent() override { TimeLeft = MaxTime; }
    bool Check() override { return TimeLeft <= 0; }
    int GetLoseCondLeft() override { return static_cast<int>(std::floor(TimeLeft)); }

    float MaxTime = 60;
    float NotifyInterval = 1;    // how often it looks at the clock
    float TimeLeft = 0;
};

}    // namespace game
