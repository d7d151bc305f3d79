#include "TargetElementEffect.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"

namespace game {

// Neighbours in the grid: links may lead over a hole or through a portal.
void TargetElementEffect::CalculateAffectedElements() {
    using enum LinkType;
    if (!Origin()) return;
    for (auto side : {Top, Left, Right, Bottom}) Affect(Origin()->ImmediateNeighbor(side));
}

TargetTravellerElementEffect* TargetElementEffect::MakeTraveller(float towardsCamera) {
    SceneObject* prefab = traveller;
    if (!prefab || !prefab->Find<TargetTravellerElementEffect>()) return nullptr;
    targetTraveller =
        Copy(*prefab, Host().Position() - Vector3{0, 0, towardsCamera}).Find<TargetTravellerElementEffect>();
    return targetTraveller.Get();
}

void TargetDestroyElementEffect::DestroyAffectedElements() {
    InstanceTravellers();
    TargetElementEffect::DestroyAffectedElements();
}

void TargetDestroyElementEffect::InstanceTravellers() {
    for (int i = 0; i < affectedRatio; ++i)
        if (auto* made = MakeTraveller(5)) {
            made->Init(true, nullptr);
            made->SearchAndTravelToTarget(nullptr);
        }
}

void TargetDropElementEffect::Init(const TileList& tilesList) {
    TargetElementEffect::Init(tilesList);
    if (auto found = FindCandidate(effectsToSpawn, tilesList)) EffectCandidate = std::move(found);
}

void TargetDropElementEffect::DestroyAffectedElements() {
    InstanceTraveller();
    TargetElementEffect::DestroyAffectedElements();
}

void TargetDropElementEffect::InstanceTraveller() {
    auto* made = MakeTraveller(10);
    if (!made) return;
    made->Init(true, GetEffectForCombo());
    made->SearchAndTravelToTarget(nullptr);
}

}    // namespace game
