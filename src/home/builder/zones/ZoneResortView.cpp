#include "ZoneResortView.h"

#include "app/popups/PopUpManager.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavMeshVolume.h"
#include "home/builder/zones/GridZoneController.h"

namespace game {

void ZoneResortView::RefreshZone(bool unlocked) {
    if (zoneShadowLock) zoneShadowLock->Active(!unlocked);
    BlockDogs(!unlocked);
    if (!unlocked) return ShowLocker();
    HideLockers();
    breaking.Stop();
    isUnlocked = true;
}

void ZoneResortView::ShowLocker() {
    for (auto& locker : lockerAnimators) locker->Host().Active(true);
}

void ZoneResortView::HideLockers() {
    for (auto& locker : lockerAnimators) locker->Host().Active(false);
}

void ZoneResortView::RemoveLockerShadow() {
    if (zoneShadowLock) zoneShadowLock->Active(false);
}

void ZoneResortView::BlockDogs(bool blocks) {
    for (auto* obstacle : Host().FindAllBelow<NavMeshObstacle>(Include::All)) obstacle->Host().Active(blocks);
}

void ZoneResortView::SetTriggerLockerAnimator(std::string_view trigger) {
    for (auto& locker : lockerAnimators) locker->SetTrigger(trigger);
}

void ZoneResortView::StartLogicVisuallyUnlockYard(GridZoneController& controller) {
    SetTriggerLockerAnimator("tapToDestroy");
    controller.ShowFakeOverlay();
    breaking = CallLater(controller.waitForAutoUnlock, [this] { SetTriggerLockerAnimator("destroy"); });
    hinting = CallLater(secondsToWaitBeforeShowUnlockZonePopup, [this] { ShowTapToUnlock(); });
}

void ZoneResortView::ShowTapToUnlock() {
    tapToUnlockPopup = &PopUpManager::Instance()->Show<BasePopup>(PopUpType::TapToUnlockPopup, false);
    tapToUnlockPopup->Initialize();
}

void ZoneResortView::CloseTapToUnlock() {
    hinting.Stop();
    if (auto popup = std::exchange(tapToUnlockPopup, nullptr)) popup->Close();
}

void ZoneResortView::ActiveLockerFX() {
    if (lockerFX) lockerFX->Active(true);
}

}    // namespace game
