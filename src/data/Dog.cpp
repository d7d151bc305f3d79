#include "Dog.h"

namespace game {

std::unique_ptr<DogItem> Dog::GetDogItem(DogItemType itemType, int itemId) const {
    auto from = [itemId]<class Item>(const std::vector<Item>& items) -> std::unique_ptr<DogItem> {
        auto found = std::ranges::find(items, itemId, &DogItem::id);
        return found == items.end() ? nullptr : std::make_unique<Item>(*found);
    };
    switch (itemType) {
    case DogItemType::Skin: return from(dogSkinList);
    case DogItemType::Clothes: return from(dogClothesList);
    case DogItemType::Complement: return from(dogComplementList);
    case DogItemType::SpecialAnim: return std::make_unique<DogSpecialAnim>();
    }
    return nullptr;
}

std::vector<DogComplement> Dog::UsualComplements() {
    using enum DogComplementType;
    std::vector<DogComplement> complements;
    for (auto [prefab, type] : {std::pair{"dogs/items/party-hat", Head},
                                {"dogs/items/cap", Head},
                                {"dogs/items/sunglasses", Eyes},
                                {"dogs/items/bow-tie", Neck}}) {
        auto& complement = complements.emplace_back();
        complement.id = static_cast<int>(complements.size());
        complement.dogComplementPrefabList = {{Template(prefab), type}};
    }
    return complements;
}

std::vector<DogClothes> Dog::UsualClothes() {
    DogClothes garment;
    garment.id = 1;
    garment.type = DogClothesType::First;
    return {garment};
}

}    // namespace game
