#pragma once

#include "data/AssetReferences.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Rockets in combination. It destroys nothing itself, but sets off the effects of 2 * affectedRatio - 1 columns and as
// many rows. The rows leave the lamps alone that the columns switch.
class BH_CrossDestroyElementsEffect : public AbstractDestroyElementEffect {
public:
    void Init(const TileList& tilesList) override;
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    Template rowEffect, columnEffect;
    float delayBetweenEffects = 0;    // from the columns to the rows

    static Members Fields(auto list) {
        using E = BH_CrossDestroyElementsEffect;
        return Extend<AbstractDestroyElementEffect, &E::rowEffect, &E::columnEffect, &E::delayBetweenEffects>(list);
    }

    Elements rowPositions, columnPositions;    // beside the origin, and above and below it

protected:
    void CalculateAffectedElements() override;
    virtual Routine PlayEffects();
    virtual AbstractDestroyElementEffect* InstanceDestructionEffect(const SceneObject* prefab,
                                                                    Match3BoardElement& cell);

private:
    Elements SetOffAll(const SceneObject* prefab, const Elements& cells, const Elements& spared);
};

}    // namespace game
