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

}    // namespace game
