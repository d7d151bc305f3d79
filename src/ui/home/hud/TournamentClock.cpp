#include "TournamentClock.h"

#include "app/services/ServiceLocator.h"
#include "engine/ui/Label.h"
#include "services/time/TimeRepeatManager.h"
#include "services/tournament/CycleOnlineModeTimerService.h"

namespace game {

TimeSpan TournamentClock::Show() const {
    auto left = Service<CycleOnlineModeTimerService>().GetRemainingTime();
    Host().Need<Label>().text = TimeRepeatManager().StringBuilderRemainingTime(left);
    return left;
}

void TournamentClock::Start() {
    isRunning = true;
    Show();
}

void TournamentClock::OnFrame() {
    if (!isRunning || Show() > TimeSpan()) return;
    isRunning = false;
    OnEnded.Raise();
}

}    // namespace game
