#pragma once

#include "data/Engine.h"
#include "data/OnlineTypes.h"
#include "engine/base/Event.h"

#include <memory>
#include <string>

namespace game {

class ICloudGameLoader;
struct Savegame;

// The rules by which the progress of this device and that in the cloud are compared. Dates alone don't decide:
// clocks differ, and a device that is behind may have saved last.
struct CloudDecisionInfo {
    static bool PlayerConnected();
    static bool ConflictInSavegames(const Savegame& local, const Savegame& cloud);    // the player has to choose
    static bool MoreRecentSavegameInCloud(const Savegame& local, const Savegame& cloud);
};

// Reads the progress that the cloud holds for the player who is signed in, compares it with that of this device, and
// tells what is to be done. One workflow makes one comparison:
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
    void StartWorkflow();

    // From now on the progress of this device may be written over that in the cloud, unless the focus was lost meanwhile.
    void EndComparison();

    Event<CloudActionCauseType> OnNothingToDo;
    Event<Progress, Progress, CloudConflictWorkflow&> OnConflictDetected;    // local, cloud
    Event<Progress, Progress, CloudConflictWorkflow&> OnReloadRequired;      // likewise: the cloud's is newer
    Event<> OnPlayerFinishedAction;
    Event<> OnPlayerDoesNotExistsInBd;

private:
    void Compare(Progress cloud);
    void HandleError(LoadErrorCode code);

    std::unique_ptr<ICloudGameLoader> loadFirebase;
    Progress localSavegame;
    Connections connections;
};

}    // namespace game
