#include "CloudConflictWindows.h"

#include "app/popups/PopUpManager.h"
#include "app/startup/ApplicationManager.h"
#include "ui/popups/AccountPopups.h"

namespace game {

void CloudConflictWindows::AskWhichToKeep(const Savegame& cloud, const Savegame& local, std::function<void()> keepCloud,
                                          std::function<void()> keepLocal) {
    auto& popups = *PopUpManager::Instance();
    auto& popup = popups.PreloadPopUp<SavegameConflictsDetectedPopup>(PopUpType::ConflictsDetectedPopup);
    popup.Initialize();
    popup.Init(cloud, local);
    // Either may end the scene, and with it the popup, which therefore closes first.
    auto onceClosed = [this, &popup](std::function<void()> choice) {
        return [=, this, &popup] { popupClosed = popup.OnPopupClosed.Subscribe(choice); };
    };
    popup.OnSelectCloudSavegame = onceClosed(std::move(keepCloud));
    popup.OnSelectLocalSavegame = onceClosed(std::move(keepLocal));
    popups.Show(PopUpType::ConflictsDetectedPopup, false);
}

void CloudConflictWindows::TellOfNewerProgress(std::function<void()> closed) {
    auto& popups = *PopUpManager::Instance();
    auto& popup = popups.PreloadPopUp<UpdatedProgressPopup>(PopUpType::UpdatedProgress);
    popup.Init(CloudIcons::Google);
    popupClosed = popup.OnPopupClosed.Subscribe(std::move(closed));
    popups.Show(PopUpType::UpdatedProgress, false);
}

void CloudConflictWindows::RestartGame() { ApplicationManager::Instance()->RestartGame(); }

}    // namespace game
