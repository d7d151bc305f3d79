#pragma once

#include "data/AssetReferences.h"
#include "data/DogTypes.h"
#include "data/Engine.h"
#include "engine/base/DataAssets.h"

namespace game {

// What a dog can wear.
struct DogItem {
    virtual ~DogItem() = default;

    int id = 0;    // unique within its list
    static Members Fields(auto list) { return list(Field("id", &DogItem::id)); }
};

// Another coat. What it doesn't name stays as the breed has it.
struct DogSkin : DogItem {
    std::optional<Colour> skin, hair;
    static Members Fields(auto list) {
        return Extend<DogItem>(list, Field("skin", &DogSkin::skin), Field("hair", &DogSkin::hair));
    }
};

struct DogClothes : DogItem {
    using Type = DogClothesType;

    Type type{};
    static Members Fields(auto list) { return Extend<DogItem>(list, Field("type", &DogClothes::type)); }
};

struct DogComplementPrefab {
    Template prefab;
    DogComplementType complementType{};
    static Members Fields(auto list) {
        using P = DogComplementPrefab;
        return list(Field("prefab", &P::prefab), Field("complementType", &P::complementType));
    }
};

// An accessory, which may have parts in several places.
struct DogComplement : DogItem {
    std::vector<DogComplementPrefab> dogComplementPrefabList;
    static Members Fields(auto list) {
        return Extend<DogItem>(list, Field("dogComplementPrefabList", &DogComplement::dogComplementPrefabList));
    }
};

struct DogSpecialAnim : DogItem {
    std::string anim = "special";
};

// A breed that the player can adopt.
struct Dog : DataAsset {
    // A copy of the first item with this id, or null. Every id names a special animation.
    std::unique_ptr<DogItem> GetDogItem(DogItemType itemType, int itemId) const;

    int id = 0;    // old savegames know the breed by it
    DogType dogType{};
    bool visibleInMap = true;    // or else only given as a present
    SpriteReference imagePortrait;
    Template dogFBX;           // for the yard
    Template dogShopPrefab;    // for popups
    std::string raceKeyId, descriptionKeyId;
    int unlocksAtLevel = 0;
    int price = 0;        // in coins
    int happiness = 0;    // for the yard

    Template specAnimObj{"dogs/items/sparkles"};    // the prop of its special animation
    Vector3 specAnimObjOffsetPosition{0, 0.7f, 0}, specAnimObjRotation{30, 45, 0};

    std::vector<DogSkin> dogSkinList;
    std::vector<DogComplement> dogComplementList = UsualComplements();
    bool hideEars = false;    // under what it wears on its head
    std::vector<DogClothes> dogClothesList = UsualClothes();

    static Members Fields(auto list) {
        return list(Field("id", &Dog::id), Field("dogType", &Dog::dogType), Field("visibleInMap", &Dog::visibleInMap),
                    Field("imagePortrait", &Dog::imagePortrait), Field("dogFBX", &Dog::dogFBX),
                    Field("dogShopPrefab", &Dog::dogShopPrefab), Field("raceKeyId", &Dog::raceKeyId),
                    Field("descriptionKeyId", &Dog::descriptionKeyId), Field("unlocksAtLevel", &Dog::unlocksAtLevel),
                    Field("price", &Dog::price), Field("happiness", &Dog::happiness),
                    Field("specAnimObj", &Dog::specAnimObj),
                    Field("specAnimObjOffsetPosition", &Dog::specAnimObjOffsetPosition),
                    Field("specAnimObjRotation", &Dog::specAnimObjRotation), Field("dogSkinList", &Dog::dogSkinList),
                    Field("dogComplementList", &Dog::dogComplementList), Field("hideEars", &Dog::hideEars),
                    Field("dogClothesList", &Dog::dogClothesList));
    }

private:
    static std::vector<DogComplement> UsualComplements();
    static std::vector<DogClothes> UsualClothes();
};

struct DogsList : DataAsset {
    std::vector<Dog*> dogs;
    static Members Fields(auto list) { return list(Field("dogs", &DogsList::dogs)); }
};

// Names to choose from.
struct DogsNames : DataAsset {
    const std::vector<std::string>& DogNames() const { return dogsNamesList; }

    std::vector<std::string> dogsNamesList;
    static Members Fields(auto list) { return list(Field("dogsNamesList", &DogsNames::dogsNamesList)); }
};

}    // namespace game
