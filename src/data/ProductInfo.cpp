#include "data/ProductInfo.h"

namespace game {

static const TypeTable productInfoTypes{
    Type::Of<ProductInfo>("Data.ProductsModel.ProductInfo"),
    Type::Of<ProductInfoLockedArea, ProductInfo>("Data.ProductsModel.ProductInfoLockedArea")};

const ProductSkin& ProductInfo::GetProductSkin(int tier) const {
    static const ProductSkin none;
    if (productSkins.empty()) return none;
    return productSkins[std::clamp(tier, 0, static_cast<int>(productSkins.size()) - 1)];
}

int ProductInfo::GetSellPrice(float sellFactor) const {
    return static_cast<int>(std::nearbyint(static_cast<float>(productPrice) * sellFactor));    // halves go to even
}

int ProductInfo::GetHappinessLevelToUnlock() const {
    return categoryRequirementsConfig ? categoryRequirementsConfig->unlocksAtHappinessLevel : 0;
}

int ProductsList::GetLastId() const {
    int last = std::numeric_limits<int>::min();
    for (auto* product : products)
        if (product) last = std::max(last, product->id);
    return last;
}

bool ProductsList::CheckIfAnyElementHasSameUnlockLevelThanOther() const {
    std::map<int, const ProductInfo*> byLevel;
    for (auto* product : products) {
        if (!product || dynamic_cast<const ProductInfoLockedArea*>(product)) continue;
        auto [first, isNew] = byLevel.emplace(product->unlocksAtLevel, product);
        if (!isNew && first->second != product) return true;
    }
    return false;
}

void ProductsList::HandleEdited() {
    MaxValue = GetLastId();
    previousCount = static_cast<int>(products.size());
}

}    // namespace game
