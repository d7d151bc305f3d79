#pragma once

#include "data/AssetReferences.h"
#include "data/Cost.h"
#include "data/Engine.h"
#include "data/FindEntry.h"
#include "data/ProductReceived.h"

namespace game {

struct PowerUpInfo {
    PowerUpType powerUpType{};
    std::string description;
    SpriteReference iconImage;
    SpriteReference disableImage;
    bool enabled = true;
    int unlockAtLevel = 0;
    static Members Fields(auto list) {
        using P = PowerUpInfo;
        return list(Field("powerUpType", &P::powerUpType), Field("description", &P::description),
                    Field("iconImage", &P::iconImage), Field("disableImage", &P::disableImage),
                    Field("enabled", &P::enabled), Field("unlockAtLevel", &P::unlockAtLevel));
    }
};

struct PowerUpInfoList : DataAsset {
    const PowerUpInfo* GetPowerUpInfo(PowerUpType type) const {
        return FindEntry(powerUpInfoList, &PowerUpInfo::powerUpType, type);
    }

    std::vector<PowerUpInfo> powerUpInfoList;
    static Members Fields(auto list) { return list(Field("powerUpInfoList", &PowerUpInfoList::powerUpInfoList)); }
};

// Power-ups as the shop sells them.
struct PowerUpPackage {
    Cost cost;
    std::string descriptionName;
    PowerUpType powerUpType{};
    ProductReceived productReceived;
    static Members Fields(auto list) {
        using P = PowerUpPackage;
        return list(Field("cost", &P::cost), Field("descriptionName", &P::descriptionName),
                    Field("powerUpType", &P::powerUpType), Field("productReceived", &P::productReceived));
    }
};

}    // namespace game
