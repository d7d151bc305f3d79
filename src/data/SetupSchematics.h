#pragma once

#include "data/AssetReferences.h"
#include "data/ProductInfo.h"
#include "data/ProductReceived.h"

namespace game {

// An achievement: dogs and products that the yard has to hold together. No file holds the flags of its progress.
struct SetupSchematics {
    struct Requirement {
        int quantity = 0;    // to show: one of the kind is enough
        RequirementType requirementType{};
        ProductInfo* productInfo = nullptr;
        DogType dog = DogType::Empty;    // the breed
        bool completed = false;
        static Members Fields(auto list) {
            using R = Requirement;
            return list(Field("quantity", &R::quantity), Field("requirementType", &R::requirementType),
                        Field("productInfo", &R::productInfo), Field("dog", &R::dog));
        }
    };

    int id = 0;    // the savegame knows the achievement by it
    AchievementsUnlockType achievementsUnlockType{};
    int level = 0;    // to win before it unlocks
    std::vector<Requirement> requirementList;
    std::vector<ProductReceived> productReceivedList;
    bool unlocked = false;
    bool completed = false;
    bool collected = false;
    static Members Fields(auto list) {
        using S = SetupSchematics;
        return list(Field("id", &S::id), Field("achievementsUnlockType", &S::achievementsUnlockType),
                    Field("level", &S::level), Field("requirementList", &S::requirementList),
                    Field("productReceivedList", &S::productReceivedList));
    }
};

struct SetupSchematicsList : DataAsset {
    std::vector<SetupSchematics> setupSchematicsList;
    static Members Fields(auto list) {
        return list(Field("setupSchematicsList", &SetupSchematicsList::setupSchematicsList));
    }
};

struct RewardImageSetItem {
    SpriteReference sprite;
    ProductReceivedType productReceivedType{};
    static Members Fields(auto list) {
        return list(Field("sprite", &RewardImageSetItem::sprite),
                    Field("productReceivedType", &RewardImageSetItem::productReceivedType));
    }
};

// The pictures of the achievements' rewards.
struct SetupSchematicsRewardImageSet : DataAsset {
    std::vector<RewardImageSetItem> rewardImageSetItemsList;
    static Members Fields(auto list) {
        return list(Field("rewardImageSetItemsList", &SetupSchematicsRewardImageSet::rewardImageSetItemsList));
    }
};

}    // namespace game
