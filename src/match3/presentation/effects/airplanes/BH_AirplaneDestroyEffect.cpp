#include "BH_AirplaneDestroyEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/flow/boosters/BoosterGameConfig.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"

namespace game {

void BH_AirplaneDestroyEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    PostSound(effectSound);
    TargetDestroyElementEffect::Execute(elementPosition, std::move(onFinish));
}

void BH_AirplaneDestroyEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    Affect(origin);
    for (auto side : {LinkType::Left, LinkType::Top, LinkType::Bottom, LinkType::Right})
        Affect(origin->GetLinkPiece(side, false));
    TurnOnObjectives();
}

void BH_AirplaneDestroyEffect::GetNeighboursElements() {
    NeigbourElements = AffectedElements;
    AddNeighbourFromLinks(AffectedElements);
}

void BH_AirplaneDestroyEffect::InstanceTravellers() {
    std::vector<Ref<TargetTravellerElementEffect>> airplanes;
    for (int left = BoosterGameConfig::AirplaneMultiplier() * affectedRatio; left > 0; --left) {
        auto* airplane = MakeTraveller(0);
        if (!airplane) continue;
        airplanes.emplace_back(airplane);
        airplane->Init(true, nullptr);
        Keep(airplane->OnFinishTravel.Subscribe(
            this, &BH_AirplaneDestroyEffect::DestroyAffectedElementWhenTravellerHitsTarget));
        std::optional<Vector2> fixedTarget;
        OnOverrideAirplaneTarget.Raise(fixedTarget);
        if (fixedTarget) airplane->TravelToFixedTarget(*fixedTarget);
        else airplane->SearchAndTravelToTarget(nullptr);
        DestroyAffectedNearbyElements();
    }
    DestroyAffectedNearbyElements();
    held.GiveBackAll();    // tiles fall here while the airplanes are on their way
    StartRoutine(EndWhenGone(std::move(airplanes)));
}

void BH_AirplaneDestroyEffect::DestroyAffectedNearbyElements() {
    auto nearby = std::exchange(AffectedElements, {});
    for (std::size_t i = 0; i < nearby.size(); ++i) DestroyEntry(nearby, i);
}

// Clears the cells around the origin first: an airplane without a goal lands before they have gone.
void BH_AirplaneDestroyEffect::DestroyAffectedElementWhenTravellerHitsTarget(TargetTravellerElementEffect&) {
    DestroyAffectedNearbyElements();
    FinishDestruction();
}

// Ends the effect also when no airplane has taken off, or when they are removed during their flight.
Routine BH_AirplaneDestroyEffect::EndWhenGone(std::vector<Ref<TargetTravellerElementEffect>> airplanes) {
    while (std::ranges::any_of(airplanes, [](auto& airplane) { return airplane.Get(); })) co_await NextFrame{};
    FinishDestruction();
}

}    // namespace game
