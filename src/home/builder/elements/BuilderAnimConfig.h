#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "engine/motion/Ease.h"

namespace game {

// How the objects of the yard arrive, appear and vanish. Times are in seconds.
struct BuilderAnimConfig : DataAsset {
    Template newDropParticle;    // where a new object lands
    Template selectParticle;
    double dropWaitAnimTime = 0.3;
    double newParticleInstanceTime = 0.3;    // from the start of the drop
    double newDropTotalWaitTime = 0.3;       // from the start of the drop to its end
    double showAnimationTime = 0.25;
    Ease showAnimationEasing = Ease::Linear;
    double hideAnimationTime = 0.25;
    Ease hideAnimationEasing = Ease::Linear;
    double waitingExtraTime = 3;

    static Members Fields(auto list) {
        using C = BuilderAnimConfig;
        return Named<&C::newDropParticle, &C::selectParticle, &C::dropWaitAnimTime, &C::newParticleInstanceTime,
                     &C::newDropTotalWaitTime, &C::showAnimationTime, &C::showAnimationEasing, &C::hideAnimationTime,
                     &C::hideAnimationEasing, &C::waitingExtraTime>(list);
    }
};

}    // namespace game
