#pragma once

#include "engine/base/Record.h"
#include "match3/flow/goals/AbstractLoseCondition.h"

namespace game {

// A time in seconds, which runs only while the player can play and the limit isn't paused.
class TimeLoseCondition : public AbstractLoseCondition {
public:
    void InitComponent() override;
    bool Check() override;
    std::string GetLoseCondTypeDescription() override;
    int GetLoseCondLeft() override;    // full seconds
    void UpdateCondition(int seconds) override;
    void DoWin() override;
    void InitWith(const AbstractLoseCondition* other) override;
    void StartTimer();

    float MaxTime = 60;
    float NotifyInterval = 1;    // how often it looks at the clock before the time is up
    float TimeLeft = 0;
    float TimeFromLastNotify = 0;
    bool isTimerEnabled = false;

    static Members Fields(auto list) {
        using T = TimeLoseCondition;
        return list(Field("MaxTime", &T::MaxTime), Field("NotifyInterval", &T::NotifyInterval));
    }

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { starts.Disconnect(); }

private:
    Connections starts;
};

}    // namespace game
