#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"
#include "services/save/CloudConflictAction.h"

namespace game {

// The popups that ask and tell the player about progress in the cloud.
class CloudConflictWindows : public ICloudConflictWindows {
public:
    void AskWhichToKeep(const Savegame& cloud, const Savegame& local, std::function<void()> keepCloud,
                        std::function<void()> keepLocal) override;
    void TellOfNewerProgress(std::function<void()> closed) override;
    void RestartGame() override;

private:
    Connection popupClosed;
};

}    // namespace game
