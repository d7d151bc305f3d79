#pragma once

#include "data/AssetReferences.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Sets off other effects on its origin, one after the other and all with its own size. It doesn't wait for their ends.
class InstanceEffectsElementEffect : public AbstractDestroyElementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    std::vector<Template> effectsToDestroy;
    float delayBetweenEffects = 0;

    static Members Fields(auto list) {
        return Extend<AbstractDestroyElementEffect, &InstanceEffectsElementEffect::effectsToDestroy,
                      &InstanceEffectsElementEffect::delayBetweenEffects>(list);
    }

protected:
    virtual Routine PlayEffects(Ref<Match3BoardElement> elementPosition);
    virtual AbstractDestroyElementEffect* InstanceDestructionEffect(const SceneObject* prefab,
                                                                    Match3BoardElement& elementPosition);
};

}    // namespace game
