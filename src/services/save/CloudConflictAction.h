#pragma once

#include "services/save/CloudConflictWorkflow.h"

#include <functional>

namespace game {

// How the player is asked and told about progress in the cloud.
class ICloudConflictWindows {
public:
    virtual ~ICloudConflictWindows() = default;
    virtual void AskWhichToKeep(const Savegame& cloud, const Savegame& local, std::function<void()> keepCloud,
                                std::function<void()> keepLocal) = 0;
    virtual void TellOfNewerProgress(std::function<void()> closed) = 0;
    virtual void RestartGame() = 0;
};

// Does what a CloudConflictWorkflow found out to be needed. While the game starts, progress from the cloud is taken
// without a word; later the game begins anew with it.
class CloudConflictAction : public Object {
public:
    using Progress = CloudConflictWorkflow::Progress;

    CloudConflictAction(bool isInit, ICloudConflictWindows& windows) : isInit(isInit), windows(windows) {}

    void ShowConflictPanel(Progress local, Progress cloud, CloudConflictWorkflow& workflow);
    void ReloadFromCloud(Progress local, Progress cloud, CloudConflictWorkflow& workflow);

private:
    void SelectCloudSavegame(const Progress& cloud, CloudConflictWorkflow& workflow);
    void SelectLocalSavegame(const Progress& cloud, CloudConflictWorkflow& workflow);

    bool isInit;
    ICloudConflictWindows& windows;
};

}    // namespace game
