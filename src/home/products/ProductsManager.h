#pragma once

#include "app/services/LoadableComponent.h"
#include "data/GridPosition.h"
#include "data/ProductInfo.h"

#include <memory>

namespace game {

class SavegameManagerService;
struct ProductBrought;

// What can be bought for the yard: which products are unlocked, which the player has seen in the shop, and what buying
// and selling does to the coins. Buying and selling also save the game.
class ProductsManager : public LoadableComponent {
public:
    // Where the player has put a new object.
    struct Placement {
        int gridId = 0;
        GridCell gridPosition;
        int rotationAngle = 0;
    };

    void Execute() override;

    // The catalogue
    const ProductInfo* GetProduct(int productId) const;    // both are null for an id that it doesn't have
    const ProductSkin* GetProductSkin(int productId, int tier) const;
    int LevelsToUnlockProduct(const ProductInfo& product) const;    // 0 or less: none is missing
    bool IsProductUnlocked(const ProductInfo& product) const;       // by levels, and its zone by happiness
    std::vector<const ProductInfo*> GetProductsUnlocked() const;
    int GetProductsUnlockedQuantityByCategory(const CategoryRequirementsConfig& category) const;
    std::vector<const ProductInfoLockedArea*> GetProductsUnlockedQuantityByArea(AreaName area) const;

    // What the player has seen. Locked products count for nothing here.
    void UpdateViewedProduct(int productId);    // doesn't save: that is up to the caller
    bool ProductHasBeenViewed(const ProductInfo& product) const;
    bool IsProductNew(const ProductInfo& product) const {
        return IsProductUnlocked(product) && !ProductHasBeenViewed(product);
    }
    int ProductsViewedQuantityByCategory(const CategoryRequirementsConfig& category) const;
    bool CategoryHasFullyViewed(const CategoryRequirementsConfig& category) const;
    int GetNewUnlockedProductsQuantity() const;
    int GetNumberOfProductsInAreasNotSeen() const;    // of the areas that are open or due

    // Ask CanBuyProduct first. Buying also grants the product's happiness; the caller tells the happiness bar once the
    // object has landed.
    bool CanBuyProduct(const ProductInfo& product) const;
    std::shared_ptr<ProductBrought> BuyProduct(const ProductInfo& product, const Placement& placement);

    // Selling a product that is no longer in the savegame brings no coins.
    void SellProduct(const ProductBrought& owned);
    void SellProductWithoutSubtractHappiness(const ProductBrought& owned);    // for what has no room any more
    float SellPercent() const { return sellPercent; }

    void ThrowUpdateCoinsEvent() const;

    ProductsList* productsList = nullptr;
    float sellPercent = 0.5f;    // the share of the price that a sale pays back

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &ProductsManager::productsList, &ProductsManager::sellPercent>(list);
    }

private:
    const ProductInfo* TakeBack(const ProductBrought& owned);

    SavegameManagerService* savegameManager = nullptr;
};

}    // namespace game
