#pragma once

#include "data/ProductReceived.h"
#include "data/YardTypes.h"

namespace game {

// A part of the yard that opens when the yard is happy enough.
struct Area {
    AreaName areaName{};
    std::string textAreaName;    // terms to translate
    std::string textAreaDescription;
    int unlockAtHappinessLevel = 0;
    std::vector<ProductReceived> rewards;    // for opening it
    static Members Fields(auto list) {
        return list(Field("areaName", &Area::areaName), Field("textAreaName", &Area::textAreaName),
                    Field("textAreaDescription", &Area::textAreaDescription),
                    Field("unlockAtHappinessLevel", &Area::unlockAtHappinessLevel), Field("rewards", &Area::rewards));
    }
};

struct LockedAreasList : DataAsset {
    std::vector<Area> lockedAreasList;
    static Members Fields(auto list) { return list(Field("lockedAreasList", &LockedAreasList::lockedAreasList)); }
};

}    // namespace game
