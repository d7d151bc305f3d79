#include "CycleOnlineModeTimerService.h"

#include "app/services/ServiceLocator.h"
#include "data/WaglyConstants.h"
#include "engine/base/Clock.h"
#include "services/tournament/Callbacks.h"
#include "services/tournament/CloudFunctionsService.h"
#include "services/tournament/TournamentParticipation.h"

namespace game {

using namespace WaglyConstants;

static const TypeTable cycleTimerTypes{
    Type::Of<CycleOnlineModeTimerService, LoadableComponent>("Services.CycleOnlineModeTimerService")};

// What the backend says in place of a duration.
enum CycleCode : std::int64_t { EndedWithClientScore = -2, Ended = -1, NotInTournament = 1, LastReserved = 4 };

constexpr double mostCredibleSeconds = 1e10;    // far more would overflow a date

TimeSpan CycleOnlineModeTimerService::GetRemainingTime() const { return endDate - The<Clock>().LocalNow(); }

void CycleOnlineModeTimerService::RetrieveRemainingTimeFromServer(Action remainingTimeHasBeenSaved,
                                                                  ErrorAction errorReceivingRemainingTime,
                                                                  Action playerIsNotInTournamentFromRemainingTime) {
    onTimeHasBeenRetrieved = std::move(remainingTimeHasBeenSaved);
    onErrorRetrievingRemainingTime = std::move(errorReceivingRemainingTime);
    onPlayerIsNotInTournament = std::move(playerIsNotInTournamentFromRemainingTime);
    Service<CloudFunctionsService>().GetCycleRemainingTime([this](auto& call) { StoreRemainingTime(call); },
                                                           [this] { TimeOutRetrievingTime(); });
}

void CycleOnlineModeTimerService::TimeOutRetrievingTime() {
    CallBack(onErrorRetrievingRemainingTime, FirebaseReadingErrors::ErrorRetrievingRemainingTimeOfPlayer);
}

// ---- The answer

void CycleOnlineModeTimerService::StoreRemainingTime(const Task<Value>& call) {
    if (call.Succeeded() && ReadCycle(call.Result())) return;
    The<TournamentParticipation>().Forget();
    CallBack(onErrorRetrievingRemainingTime, FirebaseReadingErrors::ErrorRetrievingRemainingTimeOfPlayer);
}

bool CycleOnlineModeTimerService::ReadCycle(const Value& answer) {
    auto* hasDuration = EntryOf<bool>(answer, "hasDuration");
    if (!hasDuration) return false;
    if (*hasDuration) {
        auto* cycle = EntryOf<Dictionary>(answer, ValueAttribute);
        return cycle && SaveTimeV2(*cycle);
    }
    auto* code = EntryOf<std::int64_t>(answer, ValueAttribute);
    return code && FollowCode(*code);
}

bool CycleOnlineModeTimerService::FollowCode(std::int64_t code) {
    switch (code) {
    case NotInTournament:
        The<TournamentParticipation>().NoneIsKnown();
        CallBack(onPlayerIsNotInTournament);
        return true;
    case EndedWithClientScore:
    case Ended: TimeHaveBeenRetrieved({}, code == EndedWithClientScore); return true;
    default: return code > NotInTournament && code <= LastReserved;
    }
}

bool CycleOnlineModeTimerService::SaveTime(const Value& cycle) {
    auto* milliseconds = EntryOf<std::int64_t>(cycle, "endDateOfPlayerTimeStamp");
    if (!milliseconds || *milliseconds < 0 || *milliseconds / 1000 > mostCredibleSeconds) return false;
    TimeHaveBeenRetrieved(DateTime::FromUnixSeconds(*milliseconds / 1000));
    return true;
}

bool CycleOnlineModeTimerService::SaveTimeV2(const Value& cycle) {
    auto* seconds = EntryOf<double>(cycle, "remainingTime");
    if (!seconds || !std::isfinite(*seconds) || std::abs(*seconds) > mostCredibleSeconds) return false;
    TimeHaveBeenRetrieved(The<Clock>().LocalNow() + TimeSpan::FromSeconds(*seconds));
    return true;
}

void CycleOnlineModeTimerService::TimeHaveBeenRetrieved(DateTime end, bool scoreIsOurs) {
    endDate = end;
    The<TournamentParticipation>().HourIsKnown(scoreIsOurs);
    CallBack(onTimeHasBeenRetrieved);
}

}    // namespace game
