#include "CloudConflictWorkflow.h"

#include "app/services/ServiceLocator.h"
#include "app/startup/WaglyConstants.h"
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

bool CloudDecisionInfo::ConflictInSavegames(const Savegame& local, const Savegame& cloud) {
    LogDates(local, cloud);
    return !IsJustCreated() && !local.Equals(cloud) && local.LastSavedDate > cloud.LastSavedDate;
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
    player = The<platform::Backend>().authentication.CurrentUser()->id;
    Service<SavegameManagerService>().ComparedWithCloud(player, SavegameManagerService::Comparison::Owed);
    loadFirebase->LoadGame();
}

void CloudConflictWorkflow::EndComparison() {
    GameSessionData::Find()->HasToCheckConflicts = false;
    Service<SavegameManagerService>().ComparedWithCloud(player, SavegameManagerService::Comparison::Done);
}

void CloudConflictWorkflow::Compare(Progress cloud) {
    GameSessionData::Find()->lastDBAccessAttemptTimedOut = false;
    if (CloudDecisionInfo::ConflictInSavegames(*localSavegame, *cloud))
        return OnConflictDetected.Raise(localSavegame, cloud, *this);
    if (CloudDecisionInfo::MoreRecentSavegameInCloud(*localSavegame, *cloud))
        return OnReloadRequired.Raise(localSavegame, cloud, *this);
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
    Service<SavegameManagerService>().ComparedWithCloud(player, SavegameManagerService::Comparison::Failed);
    OnNothingToDo.Raise(CloudActionCauseType::WeirdError);
}

}    // namespace game
