#pragma once

#include "data/AssetReferences.h"
#include "match3/board/View.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

class TargetTravellerElementEffect;

// The view of an effect that clears a colour: it sends a trail to each of the effect's tiles, at the effect's pace.
class ColorTrailEffectView : public View {
public:
    void SetupView() override;
    void SetTargets(const AbstractDestroyElementEffect::Elements& targets);    // besides those that it has

    Template trail;

protected:
    void PlayDestruction(bool useEffect) override;
    virtual void InstanceTrails();
    virtual void InstanceTrailTo(Match3BoardElement& target);
    TargetTravellerElementEffect* MakeTrail();    // null when the template holds none

    Ref<AbstractDestroyElementEffect> effectSource;
    AbstractDestroyElementEffect::Elements targetsList;
    float delayBetweenTrails = 0;
    Ref<TargetTravellerElementEffect> trailTraveller;    // the last one sent out
    bool allTravelersInstantiated = false;

private:
    Routine InstanceTravellers();
};

}    // namespace game
