#include "BH_FinalEndlessModeViewController.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "match3/presentation/hud/EndlessModeRewardProgressionView.h"
#include "services/levels/EndlessModeManagerService.h"

namespace game {

using EndScreen = BH_FinalEndlessModeViewController;

EndlessModeRewardProgressionView* EndScreen::Bar() const {
    auto* bar = endlessModeRewardProgressionView.Get();
    return bar && !bar->Host().IsLeaving() ? bar : nullptr;
}

void EndScreen::Init() {
    if (auto* bar = Bar()) {
        bar->Init(Service<EndlessModeManagerService>());
        barEvents = Connections();
        barEvents += bar->OnProgressBarFull.Subscribe([this] { overlayButton->Host().Active(true); });
        barEvents += bar->OnProgressBarEndsMovement.Subscribe([this] { SetStatusTapToContinueButton(true); });
    }
    overlayButton->Host().Active(false);
    overlayButton->AddListener(*this, &EndScreen::Claim);
    tapToContinue->AddListener(*this, &EndScreen::Continue);
    SetStatusTapToContinueButton(false);
}

void EndScreen::Launch(int levelsCompleted) {
    PostSound("PlayMusicWin");
    if (!Bar() || !Bar()->AllLevelsForRewardCompleted(levelsCompleted)) MoveLayout();
    chestSkeletonGraphic->Host().Active(false);
    DelayedCall(0.2,
                [this] {
                    chestSkeletonGraphic->Host().Active(true);
                    chestSkeletonGraphic->Play("Arrival");
                })
        .Unscaled()
        .Target(*this);
}

void EndScreen::MoveLayout() {
    globalContainerRT->Fill(0, 0, 0, 50);
    generalChestContainerRT->AnchoredPosition({0, -30});
    progressBarContainerRT->AnchoredPosition({0, -230});
}

void EndScreen::OnChestArrived() {
    if (!Bar()) SetStatusTapToContinueButton(true);
    OnHasMovedCorrectly.Raise();
}

void EndScreen::InitializeProgressBar(int levelsCompleted) {
    if (auto* bar = Bar()) bar->InitializeProgressBar(levelsCompleted);
}

void EndScreen::UpdateProgressBar(int levelsCompleted) {
    auto* bar = Bar();
    if (!bar) return;
    bar->ShowProgressBar();
    bar->UpdateProgressBar(levelsCompleted);
}

void EndScreen::SetStatusTapToContinueButton(bool shown) { tapToContinue->Host().Active(shown); }

}    // namespace game
