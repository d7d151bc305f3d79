#pragma once

#include "app/services/LoadableComponent.h"
#include "data/OnlineTypes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Task.h"

namespace game {

// The hour that the player's tournament lasts. The backend says how much is left; the device counts on from there.
class CycleOnlineModeTimerService : public LoadableComponent {
public:
    using Action = std::function<void()>;
    using ErrorAction = std::function<void(FirebaseReadingErrors)>;

    static constexpr TimeSpan cycleLength = TimeSpan::FromHours(1);

    // Asks the backend how much time is left. Its answer changes the player's participation and goes to the callbacks
    // of the latest request; remainingTimeHasBeenSaved is also called when the tournament has ended. The backend's
    // codes 2 to 4 call nobody. A failure is told once. Then the question is repeated, ever more seldom, also during a
    // level, whose points count from the answer on.
    void RetrieveRemainingTimeFromServer(Action remainingTimeHasBeenSaved, ErrorAction errorReceivingRemainingTime,
                                         Action playerIsNotInTournamentFromRemainingTime);
    void TimeOutRetrievingTime();

    TimeSpan GetRemainingTime() const;    // negative when it is over, and before the first answer
    TimeSpan GetPastTime() const { return cycleLength - GetRemainingTime(); }

    // Take the end from a running cycle and report it, or answer false when it can't be read. The game uses the second:
    // it goes by the seconds that remain, so that it holds on a device whose clock is wrong.
    bool SaveTime(const Value& cycle);
    bool SaveTimeV2(const Value& cycle);

private:
    void Ask();
    void StoreRemainingTime(const Task<Value>& call);
    bool ReadCycle(const Value& answer);
    bool FollowCode(std::int64_t code);
    void TimeHaveBeenRetrieved(TimeSpan end, bool scoreIsOurs = false);

    TimeSpan endDate;    // since 1970
    Action onTimeHasBeenRetrieved, onPlayerIsNotInTournament;
    ErrorAction onErrorRetrievingRemainingTime;
    int questions = 0;
    double secondsToNextTry = 0;
};

}    // namespace game
