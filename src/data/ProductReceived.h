#pragma once

#include "data/BoardTypes.h"
#include "data/DogTypes.h"
#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "engine/base/DataAssets.h"

namespace game {

// The special tiles that a streak prize places on the board when a level starts.
struct PrizesByTileTypeData : DataAsset {
    std::vector<TileType> tileSpawnByTypeList;
    static Members Fields(auto list) {
        return list(Field("tileSpawnByTypeList", &PrizesByTileTypeData::tileSpawnByTypeList));
    }
};

// Something that the player gets, wherever it comes from. Its kind says which of the other fields count.
struct ProductReceived {
    ProductReceivedType productReceivedType{};
    BoosterType boosterType{};
    PowerUpType powerupType{};
    DogType dogType{};
    BoosterType infiniteBoosterType{};
    PrizesByTileTypeData* prizesByTileTypeData = nullptr;
    int quantity = 0;    // of what is unlimited for a time: minutes
    static Members Fields(auto list) {
        using P = ProductReceived;
        return list(Field("productReceivedType", &P::productReceivedType), Field("boosterType", &P::boosterType),
                    Field("powerupType", &P::powerupType), Field("dogType", &P::dogType),
                    Field("infiniteBoosterType", &P::infiniteBoosterType),
                    Field("prizesByTileTypeData", &P::prizesByTileTypeData), Field("quantity", &P::quantity));
    }
};

struct ProductReceivedDataSo : DataAsset {
    std::vector<ProductReceived> productReceivedList;
    static Members Fields(auto list) {
        return list(Field("productReceivedList", &ProductReceivedDataSo::productReceivedList));
    }
};

}    // namespace game
