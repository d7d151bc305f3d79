#pragma once

#include "data/AssetReferences.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears its cell and the four beside it, and sends affectedRatio airplanes to cells that serve the goal, or to any.
// Combined with another special, an airplane sets off the effect of that one where it lands.
class AirplaneEffect : public AbstractDestroyElementEffect {
public:
    void Init(const TileList& tilesList) override;

    float secondsOfFlight = 0.5f;
    Ref<SceneObject> plane;    // below the effect and inactive; copies of it fly

    static constexpr auto Fields() {
        return std::tuple_cat(AbstractDestroyElementEffect::Fields(),
                              std::tuple(Field("secondsOfFlight", &AirplaneEffect::secondsOfFlight)));
    }

protected:
    void CalculateAffectedElements() override;
    void DestroyAffectedElements() override { StartRoutine(DestroyAffectedElementsDelayed()); }
    Routine DestroyAffectedElementsDelayed() override;

private:
    Match3BoardPiece* FindTarget() const;
    void KeepOnlyTargets();
    void FlyTo(const Match3BoardElement& target) const;

    std::ptrdiff_t firstTarget = 0;    // among the affected elements
    Template carried;
};

}    // namespace game
