#include "GridZoneController.h"

#include "app/services/ServiceLocator.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/Collider.h"
#include "engine/input/Gestures.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/zones/YardTerrain.h"
#include "home/builder/zones/ZoneResortView.h"
#include "home/products/AreasManager.h"

namespace game {

void GridZoneController::Initialize(std::vector<AreaName>& unlockedAreas, int) {
    taps = The<Gestures>().OnTap.Subscribe(this, &GridZoneController::OnTap);
    if (std::ranges::count(unlockedAreas, AreaName::House) == 0) unlockedAreas.push_back(AreaName::House);
    for (auto& terrain : yardExpansionList) terrain->Init(Service<AreasManager>());
    RefreshZones(unlockedAreas);
}

void GridZoneController::RefreshZones(const std::vector<AreaName>& unlockedAreas) {
    if (yardExpansionList.empty())
        return LogError("Found yardExpansionList as null. It is not possible to refresh zones...");
    for (auto& terrain : yardExpansionList) terrain->RefreshZones(unlockedAreas, false);
}

void GridZoneController::OnTap(const Gesture& gesture) {
    auto ray = inputCamera->RayThrough(gesture.position);
    auto zoneOn = [&](std::uint32_t layers) {
        auto hit = The<Colliders>().CastRay(ray, layers);
        return hit ? hit->collider->Host().FindAbove<ZoneResortView>() : nullptr;
    };
    if (Service<AreasManager>().IsUnlocking) {
        if (auto* zone = zoneOn(lockerMask); zone && zone->IsBeingUnlocked()) zone->SetTriggerLockerAnimator("destroy");
    } else if (auto* zone = zoneOn(shadowTappeableMask)) {
        if (!zone->IsUnlocked() && !zone->LockerAnimators().empty()) OnGridExpansionShadowTapped.Raise(*zone);
    }
}

void GridZoneController::UnlockGridZone(ZoneResortView& zone, std::function<void()> onComplete) {
    zone.RefreshZone(true);
    if (onComplete) CallLater(waitTimeAnim, std::move(onComplete));
}

TweenPlan GridZoneController::FadeOverlay(float alpha) {
    fade.Kill();
    auto& overlay = unlockedZoneFakeOverlay->Need<SpriteRenderer>();
    return Change(overlay.colour.a, alpha, timeToFade, [&overlay](float now) { overlay.colour.a = now; })
        .Target(overlay);
}

void GridZoneController::ShowFakeOverlay() {
    if (!unlockedZoneFakeOverlay) return;
    unlockedZoneFakeOverlay->Active(true);
    unlockedZoneFakeOverlay->Need<SpriteRenderer>().colour.a = 0;
    fade = FadeOverlay(maxOverlayAlpha);
}

void GridZoneController::HideFakeOverlay() {
    if (!unlockedZoneFakeOverlay) return;
    fade = FadeOverlay(0).OnComplete([overlay = unlockedZoneFakeOverlay] { overlay->Active(false); });
}

}    // namespace game
