#include "CycleOnlineModeTimerService.h"

#include "app/services/ServiceLocator.h"
#include "data/WaglyConstants.h"
#include "engine/base/Clock.h"
#include "services/session/GameSessionData.h"
#include "services/tournament/Callbacks.h"
#include "services/tournament/CloudFunctionsService.h"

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
    CallBack(onErrorRetrievingRemainingTime, FirebaseReadingErrors::ErrorRetrievingRemainingTimeOfPlayer);
    GameSessionData::Find()->PlayerIsInTournament = false;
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
    case NotInTournament: CallBack(onPlayerIsNotInTournament); return true;
    case EndedWithClientScore: GameSessionData::Find()->HasToUseScoreInClient = true; [[fallthrough]];
    case Ended:
        playerHasEndedTournament = true;
        TimeHaveBeenRetrieved();
        return true;
    default: return code > NotInTournament && code <= LastReserved;
    }
}

bool CycleOnlineModeTimerService::SaveTime(const Value& cycle) {
    auto* milliseconds = EntryOf<std::int64_t>(cycle, "endDateOfPlayerTimeStamp");
    if (!milliseconds || *milliseconds < 0 || *milliseconds / 1000 > mostCredibleSeconds) return false;
    endDate = DateTime::FromUnixSeconds(*milliseconds / 1000);
    TimeHaveBeenRetrieved();
    return true;
}

bool CycleOnlineModeTimerService::SaveTimeV2(const Value& cycle) {
    auto* seconds = EntryOf<double>(cycle, "remainingTime");
    if (!seconds || !std::isfinite(*seconds) || std::abs(*seconds) > mostCredibleSeconds) return false;
    endDate = The<Clock>().LocalNow() + TimeSpan::FromSeconds(*seconds);
    TimeHaveBeenRetrieved();
    return true;
}

void CycleOnlineModeTimerService::TimeHaveBeenRetrieved() {
    GameSessionData::Find()->PlayerIsInTournament = true;
    CallBack(onTimeHasBeenRetrieved);
}

}    // namespace game
