#include "GameDataGetterManager.h"

#include <stdexcept>

namespace game {

static const TypeTable gameDataGetterTypes{
    Type::Of<GameDataGetterManager, LoadableComponent>("Util.GameDataGetterManager")};

template<class Entry, class Key> static const Entry& Only(const std::vector<Entry>& list, Key Entry::* key,
                                                          Key wanted) {
    if (std::ranges::count(list, wanted, key) != 1)
        throw std::out_of_range("[GameDataGetterManager] " + std::string(NameOf(wanted)) +
                                " is not there exactly once");
    return *std::ranges::find(list, wanted, key);
}

template<class Entry> static const Entry& Known(const Entry* entry, const ProductReceived& product) {
    if (entry) return *entry;
    throw std::out_of_range("[GameDataGetterManager] There is no such " +
                            std::string(NameOf(product.productReceivedType)));
}

const Sprite* GameDataGetterManager::GetCloudIcon(CloudIcons cloudIcon) const {
    using Entry = CloudIconsPackList::CloudIconSprite;
    return Only(cloudIconsPackList->spriteInitialPack, &Entry::cloudIconType, cloudIcon).cloudIconSprite;
}

const Sprite* GameDataGetterManager::GetConflictIcon(ConflictIconsFieldsToGet conflictIconsFieldKey) const {
    using Entry = ConflictIconsPackList::CloudIconSprite;
    return Only(conflictIconsPackList->spriteConflictsIcons, &Entry::conflictIconsFieldType, conflictIconsFieldKey)
        .fieldIcon;
}

// All dogs share one icon.
const Sprite* GameDataGetterManager::GetSpriteForProduct(const ProductReceived& product) const {
    switch (auto type = product.productReceivedType) {
    case ProductReceivedType::Coins:
    case ProductReceivedType::PremiumCoins:
    case ProductReceivedType::InfiniteMinuteLife:
    case ProductReceivedType::Dog:
    case ProductReceivedType::ExtraMoves:
        return Only(InitialPackSprites(), &SpriteInitialPack::productReceivedType, type).productReceivedSprite;
    case ProductReceivedType::Booster: return Known(boosterInfoList->GetBoosterInfo(product.boosterType), product).icon;
    case ProductReceivedType::InfiniteMinuteBooster:
        return Known(boosterInfoList->GetBoosterInfo(product.infiniteBoosterType), product).icon;
    case ProductReceivedType::PowerUp:
        return Known(PowerUpInfoList->GetPowerUpInfo(product.powerupType), product).iconImage;
    case ProductReceivedType::ByTile: break;
    }
    throw std::out_of_range("[GameDataGetterManager] A reward of this kind has no icon");
}

const Sprite* GameDataGetterManager::GetSpriteForTrailElement(TrailElementType trailElementType) const {
    return Only(trailElementsPackList->spriteInitialPack, &TrailsDataPack::trailElementType, trailElementType)
        .productReceivedSprite;
}

SceneObject* GameDataGetterManager::GetRoadMapPrefab(RoadMapPrefabType type) const {
    return Only(roadMapPrefabDataList, &RoadMapPrefabData::prefabType, type).itemTemplate;
}

}    // namespace game
