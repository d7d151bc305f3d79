#include "DogEquipmentController.h"

#include "app/services/ServiceLocator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "home/dogs/actor/DogController.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/Savegame.h"

namespace game {

static std::shared_ptr<const Mesh> Dyed(Clay clay, Colour colour) {
    const Colour coat = clay.parts.front().colour;
    for (auto& part : clay.parts)
        if (part.colour == coat) part.colour = colour;
    return std::make_shared<const Mesh>(std::move(clay));
}

static void ActivateChildren(SceneObject* zone, bool active) {
    if (!zone) return;
    for (auto& child : zone->Children()) child->Active(active);
}

AdoptedDog* DogEquipmentController::AdoptedDog() const {
    auto* actor = Host().Find<DogController>();
    return actor ? actor->AdoptedDog.get() : nullptr;
}

const Dog* DogEquipmentController::BreedOfRecord() const {
    auto* service = FindService<DogsDataManagerService>();
    return service && AdoptedDog() ? service->GetDog(AdoptedDog()->dogType) : nullptr;
}

void DogEquipmentController::Init() {
    if (!dog) dog = BreedOfRecord();
    RefreshDogEquippedItems();
}

void DogEquipmentController::RefreshDogEquippedItems() {
    if (auto* breed = BreedOfRecord()) {
        auto wear = [&](DogItemType type) {
            for (auto& saved : AdoptedDog()->GetItems(type))
                Apply(breed->GetDogItem(type, saved.id).get(), saved.active);
        };
        ResetComplements();
        wear(DogItemType::Complement);
        ResetSkins();
        wear(DogItemType::Skin);
        ResetClothes();
        wear(DogItemType::Clothes);
    }
    if (auto* actor = Host().Find<DogController>()) actor->SearchMaterials();
}

void DogEquipmentController::ToggleEquip(DogItemType dogItemType) {
    if (auto* record = AdoptedDog()) {
        auto saved = std::ranges::find(record->dogItemList, dogItemType, &DogItemSaved::itemType);
        if (saved != record->dogItemList.end()) saved->active = !saved->active;
    }
    RefreshDogEquippedItems();
}

void DogEquipmentController::ActiveEquipItem(DogItemType dogItemType, int dogItemId) {
    if (dog) Apply(dog->GetDogItem(dogItemType, dogItemId).get(), true);
}

void DogEquipmentController::DisableAllClothes() {
    ResetClothes();
    ResetComplements();
    ResetSkins();
}

void DogEquipmentController::Apply(const DogItem* item, bool active) {
    if (auto* skin = dynamic_cast<const DogSkin*>(item)) ChangeSkin(*skin, active);
    else if (auto* clothes = dynamic_cast<const DogClothes*>(item)) ChangeClothes(*clothes, active);
    else if (auto* complement = dynamic_cast<const DogComplement*>(item)) ChangeComplement(*complement, active);
}

void DogEquipmentController::ChangeSkin(const DogSkin& item, bool active) {
    if (!active) return ResetSkins();
    for (std::size_t i = 0; i < skinMeshRendererList.size(); ++i) {
        auto& [renderer, isHair] = skinMeshRendererList[i];
        auto& colour = isHair ? item.hair : item.skin;
        if (colour) renderer->mesh = Dyed(defaultMeshes.try_emplace(i, renderer->mesh).first->second->clay, *colour);
    }
}

void DogEquipmentController::ResetSkins() {
    for (auto& [index, mesh] : defaultMeshes) skinMeshRendererList[index].renderer->mesh = mesh;
}

void DogEquipmentController::ChangeClothes(const DogClothes& item, bool active) {
    auto zone = std::ranges::find(dogClothesList, item.type, &ClothesZone::dogClothesType);
    if (zone != dogClothesList.end()) zone->activableObject->Active(active);
    ActivateChildren(Zone(DogComplementType::Neck), !active);
}

void DogEquipmentController::ResetClothes() {
    for (auto& zone : dogClothesList) zone.activableObject->Active(false);
}

void DogEquipmentController::ChangeComplement(const DogComplement& item, bool active) {
    for (auto& [prefab, type] : item.dogComplementPrefabList) {
        auto* zone = Zone(type);
        if (!zone) continue;
        if (type == DogComplementType::Head && dog && dog->hideEars && earsMesh) earsMesh->Active(!active);
        ActivateChildren(zone, !active);
        if (auto earlier = std::exchange(placedParts[type], nullptr)) earlier->DestroyNow();
        if (SceneObject* original = prefab; original && active) placedParts[type] = &Copy(*original, zone);
    }
}

void DogEquipmentController::ResetComplements() {
    if (earsMesh) earsMesh->Active(true);
    for (auto& [type, part] : std::exchange(placedParts, {}))
        if (part) part->DestroyNow();
    for (auto& zone : complementZoneList) ActivateChildren(zone.spawnZone.Get(), true);
}

SceneObject* DogEquipmentController::Zone(DogComplementType type) const {
    auto zone = std::ranges::find(complementZoneList, type, &ComplementZone::dogComplementType);
    return zone == complementZoneList.end() ? nullptr : zone->spawnZone.Get();
}

}    // namespace game
