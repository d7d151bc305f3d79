#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "data/OnlineTypes.h"
#include "data/RewardTypes.h"
#include "engine/base/DataAssets.h"

// The pictures that stand for kinds of things.
namespace game {

struct SpriteInitialPack {
    ProductReceivedType productReceivedType{};
    BoosterType boosterType{};
    PowerUpType powerupType{};
    BoosterType infiniteMinuteBooster{};
    SpriteReference productReceivedSprite;
    static Members Fields(auto list) {
        using S = SpriteInitialPack;
        return list(Field("productReceivedType", &S::productReceivedType), Field("boosterType", &S::boosterType),
                    Field("powerupType", &S::powerupType), Field("infiniteMinuteBooster", &S::infiniteMinuteBooster),
                    Field("productReceivedSprite", &S::productReceivedSprite));
    }
};
struct SpriteInitialPackList : DataAsset {
    std::vector<SpriteInitialPack> spriteInitialPack;
    static Members Fields(auto list) {
        return list(Field("spriteInitialPack", &SpriteInitialPackList::spriteInitialPack));
    }
};

struct TrailsDataPack {
    TrailElementType trailElementType{};
    SpriteReference productReceivedSprite;
    static Members Fields(auto list) {
        return list(Field("trailElementType", &TrailsDataPack::trailElementType),
                    Field("productReceivedSprite", &TrailsDataPack::productReceivedSprite));
    }
};
struct TrailElementsPackList : DataAsset {
    std::vector<TrailsDataPack> spriteInitialPack;
    static Members Fields(auto list) {
        return list(Field("spriteInitialPack", &TrailElementsPackList::spriteInitialPack));
    }
};

struct ConflictIconsPackList : DataAsset {
    struct CloudIconSprite {
        ConflictIconsFieldsToGet conflictIconsFieldType{};
        SpriteReference fieldIcon;
        static Members Fields(auto list) {
            return list(Field("conflictIconsFieldType", &CloudIconSprite::conflictIconsFieldType),
                        Field("fieldIcon", &CloudIconSprite::fieldIcon));
        }
    };

    std::vector<CloudIconSprite> spriteConflictsIcons;
    static Members Fields(auto list) {
        return list(Field("spriteConflictsIcons", &ConflictIconsPackList::spriteConflictsIcons));
    }
};

struct CloudIconsPackList : DataAsset {
    struct CloudIconSprite {
        CloudIcons cloudIconType{};
        SpriteReference cloudIconSprite;
        static Members Fields(auto list) {
            return list(Field("cloudIconType", &CloudIconSprite::cloudIconType),
                        Field("cloudIconSprite", &CloudIconSprite::cloudIconSprite));
        }
    };

    std::vector<CloudIconSprite> spriteInitialPack;
    static Members Fields(auto list) {
        return list(Field("spriteInitialPack", &CloudIconsPackList::spriteInitialPack));
    }
};

}    // namespace game
