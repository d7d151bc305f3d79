#pragma once

#include "data/BoardTypes.h"
#include "data/RewardTypes.h"
#include "engine/base/DataAssets.h"
#include "match3/flow/boosters/BoosterGameConfig.h"

namespace game {

// What a booster does at the start of a level: the special tiles that it brings, and whatever it changes after that.
struct GenericBoosterEffect : DataAsset {
    struct TileSpawnByType {
        TileType tileType = TileType::NORMAL;
        int num = 0;
        static Members Fields(auto list) { return Named<&TileSpawnByType::tileType, &TileSpawnByType::num>(list); }
    };

    virtual void Execute() const {}    // when its tiles are there

    BoosterType boosterType = BoosterType::None;
    std::vector<TileSpawnByType> tileSpawnByTypeList;
    static Members Fields(auto list) {
        return Named<&GenericBoosterEffect::boosterType, &GenericBoosterEffect::tileSpawnByTypeList>(list);
    }
};

// For the rest of the level every airplane special sends out several airplanes in place of one.
struct DiscBoosterEffect : GenericBoosterEffect {
    void Execute() const override {
        if (BoosterGameConfig::IsInstanceValid())
            BoosterGameConfig::Instance()->airplaneMultiplier = airplaneMultiplier;
    }

    int airplaneMultiplier = 2;
    static Members Fields(auto list) {
        return Extend<GenericBoosterEffect, &DiscBoosterEffect::airplaneMultiplier>(list);
    }
};

}    // namespace game
