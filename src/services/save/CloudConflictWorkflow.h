#pragma once

#include "data/Engine.h"
#include "data/OnlineTypes.h"
#include "engine/base/Event.h"

#include <memory>

namespace game {

class ICloudGameLoader;
struct Savegame;

// The rules by which the progress of this device and that in the cloud are compared. Dates don't decide: clocks differ,
// and a device that is behind may have saved last. What decides is which side has changed since the last copy in
// common.
struct CloudDecisionInfo {
    static bool PlayerConnected();
    static bool ConflictInSavegames(const Savegame& local, const Savegame& cloud);    // the player has to choose
    static bool MoreRecentSavegameInCloud(const Savegame& local, const Savegame& cloud);
};

// Reads the progress that the cloud holds for the player who is signed in, compares it with that of this device, and
// tells what is to be done. What has changed on this device alone is written to the cloud at once. One workflow makes
// one comparison:
//
//     workflow = std::make_unique<CloudConflictWorkflow>(std::make_unique<LoadFromFirebase>(), progress.Savegame());
//     connections += workflow->OnNothingToDo.Subscribe([this](auto) { GoOn(); });
//     connections += workflow->OnConflictDetected.Subscribe(&action, &CloudConflictAction::ShowConflictPanel);
//     workflow->StartWorkflow();
class CloudConflictWorkflow : public Object {
public:
    using Progress = std::shared_ptr<Savegame>;

    CloudConflictWorkflow(std::unique_ptr<ICloudGameLoader> loadFirebase, Progress localSavegame);
    ~CloudConflictWorkflow() override;
    void StartWorkflow();    // one that was started before tells again what it has found
    void Settle() const;     // the progress of this device stands, and may be written over the copy that was read

    Event<CloudActionCauseType> OnNothingToDo;
    Event<Progress, Progress, CloudConflictWorkflow&> OnConflictDetected;    // local, cloud
    Event<Progress, Progress, CloudConflictWorkflow&> OnReloadRequired;      // local, cloud: the cloud's is newer
    Event<> OnPlayerFinishedAction;
    Event<> OnPlayerDoesNotExistsInBd;

private:
    void Compare(Progress cloud);
    void HandleError(LoadErrorCode code);

    std::unique_ptr<ICloudGameLoader> loadFirebase;
    Progress localSavegame, cloudSavegame;
    Connections connections;
};

}    // namespace game
