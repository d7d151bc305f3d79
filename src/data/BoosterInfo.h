#pragma once

#include "data/AssetReferences.h"
#include "data/Cost.h"
#include "data/Engine.h"
#include "data/FindEntry.h"
#include "data/ProductReceived.h"

namespace game {

struct BoosterInfo {
    BoosterType boosterType{};
    SpriteReference icon;
    std::string name;
    std::string description;
    int unlockAtLevel = 0;
    int freeBoosterOnUnlock = 3;
    static Members Fields(auto list) {
        using B = BoosterInfo;
        return list(Field("boosterType", &B::boosterType), Field("icon", &B::icon), Field("name", &B::name),
                    Field("description", &B::description), Field("unlockAtLevel", &B::unlockAtLevel),
                    Field("freeBoosterOnUnlock", &B::freeBoosterOnUnlock));
    }
};

struct BoosterInfoList : DataAsset {
    const BoosterInfo* GetBoosterInfo(BoosterType type) const {
        return FindEntry(boosterInfoList, &BoosterInfo::boosterType, type);
    }

    std::vector<BoosterInfo> boosterInfoList;
    static Members Fields(auto list) { return list(Field("boosterInfoList", &BoosterInfoList::boosterInfoList)); }
};

// Boosters as the shop sells them.
struct BoosterPackage {
    std::string id;
    BoosterType boosterType{};
    Cost cost;
    ProductReceived productReceived;
    static Members Fields(auto list) {
        using B = BoosterPackage;
        return list(Field("id", &B::id), Field("boosterType", &B::boosterType), Field("cost", &B::cost),
                    Field("productReceived", &B::productReceived));
    }
};

}    // namespace game
