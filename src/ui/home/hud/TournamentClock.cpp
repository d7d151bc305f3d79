#include "TournamentClock.h"

#include "engine/base/Clock.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

void TournamentClock::Set(TimeSpan time) {
    left = time;
    Host().Need<Label>().text = TimeRepeatManager().StringBuilderRemainingTime(left);
}

void TournamentClock::Start() {
    sinceTick = 0;
    isRunning = true;
}

void TournamentClock::OnFrame() {
    if (!isRunning) return;
    sinceTick += The<Clock>().Delta();
    if (sinceTick + Clock::tolerance < 1) return;
    sinceTick -= 1;
    Set({left.ticks - TimeSpan::ticksPerSecond});
    if (left > TimeSpan()) return;
    isRunning = false;
    OnEnded.Raise();
}

}    // namespace game
