#pragma once

#include "data/Engine.h"
#include "data/YardTypes.h"
#include "engine/scene/Component.h"

#include <string_view>

namespace engine {
class Animator;
class Collider;
}    // namespace engine

namespace game {

class BasePopup;
class GridZoneController;

// One zone of the yard. While it is locked it lies in shadow, shows its lockers, and the navigation obstacles below it
// keep the dogs out.
class ZoneResortView : public Component {
public:
    void Init(bool unlocked) { isUnlocked = unlocked; }
    void RefreshZone(bool unlocked);

    bool IsUnlocked() const { return isUnlocked; }
    game::AreaName AreaName() const { return areaName; }
    const std::vector<Ref<Collider>>& Colliders() const { return colliders; }
    const std::vector<Ref<Animator>>& LockerAnimators() const { return lockerAnimators; }
    SceneObject* CenterCameraPosition() const { return centerCameraPosition.Get(); }

    void ShowLocker();
    void HideLockers();
    void RemoveLockerShadow();
    void BlockDogs(bool blocks);
    void SetTriggerLockerAnimator(std::string_view trigger);    // "tap", "tapToDestroy" or "destroy"

    // Its opening: the lockers wait to be tapped, and break by themselves after a while.
    void StartLogicVisuallyUnlockYard(GridZoneController& controller);
    bool IsBeingUnlocked() const { return breaking.IsRunning(); }
    void CloseTapToUnlock();
    void ActiveLockerFX();

    game::AreaName areaName{};
    std::vector<Ref<Collider>> colliders;    // cover its cells
    std::vector<Ref<Animator>> lockerAnimators;
    Ref<SceneObject> zoneShadowLock;
    Ref<SceneObject> lockerFX;                // activated when it opens
    Ref<SceneObject> centerCameraPosition;    // where the camera looks during the opening, if not at the first locker
    double secondsToWaitBeforeShowUnlockZonePopup = 0.3;

private:
    void ShowTapToUnlock();

    bool isUnlocked = false;
    Ref<BasePopup> tapToUnlockPopup;
    RoutineHandle breaking, hinting;
};

}    // namespace game
