#include "CloudConflictWorkflow.h"

#include "app/services/ServiceLocator.h"
#include "data/WaglyConstants.h"
#include "engine/base/Preferences.h"
#include "engine/base/Strings.h"
#include "platform/Backend.h"
#include "services/save/GameStores.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"

namespace game {

bool CloudDecisionInfo::PlayerConnected() { return The<platform::Backend>().authentication.CurrentUser().has_value(); }

static void LogDates(const Savegame& local, const Savegame& cloud) {
    LogInfo(Format("Local date: {0}  Cloud date: {1}", local.LastSavedDate.ToText(), cloud.LastSavedDate.ToText()));
}

static bool IsJustCreated() { return The<Preferences>().GetInt(WaglyConstants::SAVEGAME_JUST_CREATED) == 1; }

// At the same level the yard tells: it may have been built on without a win.
static std::pair<int, int> Advance(const Savegame& savegame) { return {savegame.maxLevelWon, savegame.totalHappiness}; }

bool CloudDecisionInfo::ConflictInSavegames(const Savegame& local, const Savegame& cloud) {
    LogDates(local, cloud);
    if (IsJustCreated()) return false;
    if (local.LastSavedDate < cloud.LastSavedDate) return Advance(cloud) < Advance(local);
    if (cloud.maxLevelWon > local.maxLevelWon) return true;
    return local.LastSavedDate > cloud.LastSavedDate && !local.Equals(cloud);
}

bool CloudDecisionInfo::MoreRecentSavegameInCloud(const Savegame& local, const Savegame& cloud) {
    LogDates(local, cloud);
    return !IsJustCreated() && local.LastSavedDate < cloud.LastSavedDate;
}

CloudConflictWorkflow::CloudConflictWorkflow(std::unique_ptr<ICloudGameLoader> loader, Progress localSavegame)
    : loadFirebase(std::move(loader)),
      localSavegame(std::move(localSavegame)) {
    connections += loadFirebase->OnSavegameIsFilled.Subscribe(this, &CloudConflictWorkflow::Compare);
    connections += loadFirebase->OnError.Subscribe(this, &CloudConflictWorkflow::HandleError);
    connections += loadFirebase->OnNothingToDo.Subscribe([this](auto cause) { OnNothingToDo.Raise(cause); });
    connections += loadFirebase->OnTimeToReachCloudExpired.Subscribe([this] {
        GameSessionData::Find()->lastDBAccessAttemptTimedOut = true;
        OnNothingToDo.Raise(CloudActionCauseType::ReachTimeout);
    });
}

CloudConflictWorkflow::~CloudConflictWorkflow() = default;

void CloudConflictWorkflow::StartWorkflow() {
    if (!CloudDecisionInfo::PlayerConnected()) return OnNothingToDo.Raise(CloudActionCauseType::PlayerDisconnected);
    Service<SavegameManagerService>().BeginComparison(The<platform::Backend>().authentication.CurrentUser()->id);
    loadFirebase->LoadGame();
}

void CloudConflictWorkflow::EndComparison() {
    Service<SavegameManagerService>().EndComparison(SavegameManagerService::Comparison::Done);
}

void CloudConflictWorkflow::Compare(Progress cloud) {
    GameSessionData::Find()->lastDBAccessAttemptTimedOut = false;
    if (!Service<SavegameManagerService>().WasTurnedDown(*cloud)) {
        if (CloudDecisionInfo::ConflictInSavegames(*localSavegame, *cloud))
            return OnConflictDetected.Raise(localSavegame, cloud, *this);
        if (CloudDecisionInfo::MoreRecentSavegameInCloud(*localSavegame, *cloud))
            return (loadFirebase->wasReadWhole ? OnReloadRequired : OnConflictDetected)
                .Raise(localSavegame, cloud, *this);
    }
    EndComparison();
    if (!std::exchange(GameSessionData::Find()->PlayerIsInSignInFlow, false))
        return OnNothingToDo.Raise(CloudActionCauseType::AllGoesRight);
    LogInfo("ProgressFromCloudRead player in sign-in flow to FALSE");
    OnNothingToDo.Raise(CloudActionCauseType::PlayerJustConnected);
}

void CloudConflictWorkflow::HandleError(LoadErrorCode code) {
    if (code == LoadErrorCode::UserNotFound) {
        EndComparison();
        return OnPlayerDoesNotExistsInBd.Raise();
    }
    Service<SavegameManagerService>().EndComparison(SavegameManagerService::Comparison::Failed);
    OnNothingToDo.Raise(CloudActionCauseType::WeirdError);
}

}    // namespace game
