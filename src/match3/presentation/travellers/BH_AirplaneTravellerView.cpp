#include "BH_AirplaneTravellerView.h"

#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Animator.h"

namespace game {

void BH_AirplaneTravellerView::SetAirplaneTravellerMesh(TileType travellerDropType) {
    auto at = Host().Position();
    if (airplaneTravellerTansformationFX) Copy(*airplaneTravellerTansformationFX, Vector3{at.x, at.y, -4});

    auto& looks = airplaneTravellersTileTypeList;
    auto chosen = std::ranges::find(looks, travellerDropType, &AirplaneTravellerMeshTileType::dropTileType);
    if (chosen != looks.end()) {
        animator = chosen->animator;
        StartRoutine(ActivateDropMeshObj(chosen->dropMeshObj));
        looks.erase(chosen);
    }
    for (auto& look : looks) look.animator->Host().Parent()->Active(false);
}

Routine BH_AirplaneTravellerView::ActivateDropMeshObj(Ref<SpriteRenderer> dropMeshObj) {
    co_await EndOfFrame{};
    co_await EndOfFrame{};
    if (dropMeshObj) dropMeshObj->Enabled(true);
}

void BH_AirplaneTravellerView::StartTravel() {
    if (animator) animator->SetTrigger("up");
}

// The airplane swings out to the upper side, as a thrown disc does.
void BH_AirplaneTravellerView::Curve(Vector3 way, float seconds) {
    auto aside = Vector3{-way.y, way.x, 0}.Unit() * std::max(way.Length() * bend, leastBend);
    if (aside.y < 0) aside = aside * -1;
    Change(0, pi, seconds, [this, aside](float turn) { Host().LocalPosition(aside * std::sin(turn)); })
        .Ease(Ease::Linear)
        .Target(*this);
}

void BH_AirplaneTravellerView::LoopTravelEnd() {
    if (animator) animator->SetTrigger("down");
}

void BH_AirplaneTravellerView::PlayDestruction(bool useEffect) {
    for (auto* picture : Host().FindAllBelow<SpriteRenderer>()) picture->Enabled(false);
    for (auto* wake : Host().FindAllBelow<Particles>()) wake->Stop();
    if (destructionParticle) destructionParticle->Active(true);
    View::PlayDestruction(useEffect);
}

}    // namespace game
