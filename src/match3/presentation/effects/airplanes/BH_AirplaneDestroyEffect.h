#pragma once

#include "match3/presentation/effects/airplanes/TargetElementEffect.h"

namespace game {

// The airplane's effect clears its cell and the four beside it at take-off, and ends when the first airplane lands.
class BH_AirplaneDestroyEffect : public TargetDestroyElementEffect {
public:
    // A developer's tool may name the row and column that the airplane flies to.
    static inline Event<std::optional<Vector2>&> OnOverrideAirplaneTarget;

    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

protected:
    void CalculateAffectedElements() override;
    void GetNeighboursElements() override;
    void DestroyAffectedElements() override { InstanceTravellers(); }
    void InstanceTravellers() override;

private:
    void DestroyAffectedNearbyElements();
    void DestroyAffectedElementWhenTravellerHitsTarget(TargetTravellerElementEffect& landed);
    Routine EndWhenGone(std::vector<Ref<TargetTravellerElementEffect>> airplanes);
};

}    // namespace game
