#pragma once

#include "data/DogTypes.h"
#include "data/Engine.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace engine {
class Mesh;
class MeshRenderer;
}    // namespace engine

namespace game {

struct AdoptedDog;
struct Dog;
struct DogClothes;
struct DogComplement;
struct DogItem;
struct DogSkin;

// Shows what an adopted dog wears: another coat, a garment, accessories.
class DogEquipmentController : public Component {
public:
    struct CoatRenderer {
        Ref<MeshRenderer> renderer;    // the parts of its clay with the first part's colour are the coat
        bool isHair = false;
    };
    struct ClothesZone {
        DogClothesType dogClothesType{};
        Ref<SceneObject> activableObject;
    };
    struct ComplementZone {
        DogComplementType dogComplementType{};
        Ref<SceneObject> spawnZone;    // its children are what the dog wears there without an accessory
    };

    void Init();
    void RefreshDogEquippedItems();               // as the dog's record has them
    void ToggleEquip(DogItemType dogItemType);    // the first item of this type in the dog's record; doesn't save
    void ActiveEquipItem(DogItemType dogItemType, int dogItemId);
    void DisableAllClothes();
    game::AdoptedDog* AdoptedDog() const;

    std::vector<CoatRenderer> skinMeshRendererList;
    std::vector<ClothesZone> dogClothesList;
    std::vector<ComplementZone> complementZoneList;
    Ref<SceneObject> earsMesh;
    const Dog* dog = nullptr;

private:
    const Dog* BreedOfRecord() const;
    void Apply(const DogItem* item, bool active);
    void ChangeSkin(const DogSkin& item, bool active);
    void ChangeClothes(const DogClothes& item, bool active);
    void ChangeComplement(const DogComplement& item, bool active);
    void ResetSkins();
    void ResetClothes();
    void ResetComplements();
    SceneObject* Zone(DogComplementType type) const;

    std::map<std::size_t, std::shared_ptr<const Mesh>> defaultMeshes;    // by the index of their renderer
    std::map<DogComplementType, Ref<SceneObject>> placedParts;
};

}    // namespace game
