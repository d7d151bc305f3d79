#include "AchievementsPopup.h"

#include "ui/popups/achievements/AchievementsRowItemView.h"

namespace game {

void AchievementsPopup::Initialize(std::span<const SetupSchematics> list) {
    Initialize();
    HideInfoPopUp();
    Refresh(list);
    container->Need<engine::Area>().AnchoredPosition({});
}

void AchievementsPopup::Refresh(std::span<const SetupSchematics> list) {
    container->DestroyChildrenNow();
    for (auto& achievement : list) {
        auto& row = Copy(*rowTemplate, container.Get());
        row.Initialize(achievement);
        claims += row.OnCollect.Subscribe(
            [this](const SetupSchematics& claimed) { OnCollectSetupSchematics.Raise(claimed); });
    }
}

void AchievementsPopup::OnBackKey() {
    if (infoPopUp->IsActive()) HideInfoPopUp();
    else Cancel();
}

}    // namespace game
