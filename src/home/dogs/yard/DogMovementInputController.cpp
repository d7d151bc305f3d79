#include "DogMovementInputController.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/building/YardPick.h"
#include "home/builder/elements/BuilderElement.h"
#include "home/builder/grid/PlacementGrid.h"
#include "home/builder/zones/ZoneResortView.h"
#include "home/dogs/actor/DogController.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static bool IsGroundForDogs(const SceneObject& object) {
    if (object.Find<BuilderElement>()) return false;
    if (auto* zone = object.FindAbove<ZoneResortView>(); zone && zone->IsUnlocked()) return true;
    if (object.FindAbove<PlacementGrid>() && object.tag != "NonAvailable") return true;
    return object.tag == "Stage" &&
           std::ranges::count(Service<SavegameManagerService>().UnlockedUnlockedAreaNameList(), AreaName::Stage) > 0;
}

void DogMovementInputController::OnEnable() {
    taps = The<Gestures>().OnTap.Subscribe(this, &DogMovementInputController::OnTap);
}

void DogMovementInputController::OnTap(const Gesture& tap) {
    if (!isEnabled) return;
    auto hit = PickInYard(*inputCamera, tap.position, tappeableMask);
    Vector3 point = hit ? hit->point : Vector3{};
    double now = The<Clock>().RealNow();
    bool isSoon = now - std::exchange(previousTime, now) <= doubleTapMaxTime + Clock::tolerance;
    bool isNear = (point - std::exchange(previousPosition, point)).SquaredLength() < doubleMaxTapMargin;
    if (!hit) return OnTapPlacementGrid.Raise(GroundUnder(*inputCamera, tap.position), isSoon && isNear);

    auto& object = hit->collider->Host();
    if (auto* dog = object.FindAbove<DogController>(); dog && object.tag == "DogSelection")
        OnDogTapped.Raise(*dog, isSoon && isNear);
    if (IsGroundForDogs(object)) OnTapPlacementGrid.Raise(point, isSoon && isNear);
}

}    // namespace game
