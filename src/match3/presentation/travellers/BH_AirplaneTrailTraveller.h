#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "engine/motion/Tween.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"

namespace game {

// One airplane in the air. The board doesn't count as stable while there is one.
class BH_AirplaneTrailTraveller : public TargetTravellerElementEffect {
public:
    void Init(bool destroyTarget, AbstractDestroyElementEffect* dropEffect) override;
    void SearchAndTravelToTarget(Match3BoardPiece* fixedTarget) override;

    Template fxOnTarget;                                   // marks the goal during the flight
    TileType effectCandidateTileType = TileType::Count;    // what it is seen to carry

    static Members Fields(auto list) {
        return Extend<TargetTravellerElementEffect, &BH_AirplaneTrailTraveller::fxOnTarget>(list);
    }

    void OnDestroy() override;

protected:
    void AimAt(Match3BoardElement* target, bool holdsTarget) override;
    Routine Movement(Callback callback) override;    // to a random cell if its goal has gone by now
    Routine Finishing() override;
    void DropEffect() override;

private:
    void StartLanding();

    Ref<SceneObject> newFxOntarget;
    Tween moveTween;
    Vector3 targetElementPosition;
    Ref<Match3BoardPiece> landingCell;    // where it drops its effect if its goal, a tile, goes during the flight
};

}    // namespace game
