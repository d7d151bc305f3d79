#pragma once

#include "engine/motion/Tween.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"

namespace game {

// A spark that flies from a colour bomb to one of its tiles, which then throbs for as long as the spark is there.
class BH_RainbowTrailEffect : public TargetTravellerElementEffect {
public:
    void Init(bool destroyTarget, AbstractDestroyElementEffect* dropEffect) override;
    void SetTrailRendererColor(Colour color);

    float TravelTime = 2;
    float punchTargetEffectStrength = 0.02f, punchTargetEffectDuration = 0.2f;

    static Members Fields(auto list) {
        return Extend<TargetTravellerElementEffect, &BH_RainbowTrailEffect::TravelTime,
                      &BH_RainbowTrailEffect::punchTargetEffectStrength,
                      &BH_RainbowTrailEffect::punchTargetEffectDuration>(list);
    }

    bool hitTarget = false;

    void OnDestroy() override;

protected:
    Routine Movement(Callback callback) override;

private:
    void TargetEffect(Match3BoardElement* target);

    Vector3 punchTargetEffectStrengthVector;
    Tween punchScaleTween;
    Ref<DefaultTile> throbbingTile;
    Ref<SceneObject> throbbing;    // the picture of throbbingTile
    Vector3 scaleAtRest;
};

}    // namespace game
