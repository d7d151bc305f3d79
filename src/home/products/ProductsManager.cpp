#include "ProductsManager.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "home/products/AreasManager.h"
#include "services/analytics/AnalyticsService.h"
#include "services/economy/HappinessManagerService.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static const TypeTable productsManagerTypes{Type::Of<ProductsManager, LoadableComponent>("Services.ProductsManager")};

template<class Products, class Test> static int CountProducts(const Products& products, Test test) {
    return static_cast<int>(std::ranges::count_if(products, [&](auto* product) { return test(*product); }));
}

void ProductsManager::Execute() {
    LoadableComponent::Execute();
    savegameManager = &Service<SavegameManagerService>();
}

// ---- The catalogue

const ProductInfo* ProductsManager::GetProduct(int productId) const {
    for (auto* product : productsList->products)
        if (product && product->id == productId) return product;
    return nullptr;
}

const ProductSkin* ProductsManager::GetProductSkin(int productId, int tier) const {
    auto* product = GetProduct(productId);
    return product ? &product->GetProductSkin(tier) : nullptr;
}

int ProductsManager::LevelsToUnlockProduct(const ProductInfo& product) const {
    return product.unlocksAtLevel - savegameManager->MaxLevelWon();
}

bool ProductsManager::IsProductUnlocked(const ProductInfo& product) const {
    if (LevelsToUnlockProduct(product) > 0) return false;
    if (auto* ofArea = dynamic_cast<const ProductInfoLockedArea*>(&product))
        return Service<AreasManager>().IsOpenOrDue(ofArea->area);
    return savegameManager->HappinessLevel() >= product.GetHappinessLevelToUnlock();
}

std::vector<const ProductInfo*> ProductsManager::GetProductsUnlocked() const {
    std::vector<const ProductInfo*> unlocked;
    for (auto* product : productsList->products)
        if (product && IsProductUnlocked(*product)) unlocked.push_back(product);
    return unlocked;
}

int ProductsManager::GetProductsUnlockedQuantityByCategory(const CategoryRequirementsConfig& category) const {
    return CountProducts(GetProductsUnlocked(),
                         [&](auto& product) { return product.categoryRequirementsConfig == &category; });
}

std::vector<const ProductInfoLockedArea*> ProductsManager::GetProductsUnlockedQuantityByArea(AreaName area) const {
    std::vector<const ProductInfoLockedArea*> found;
    for (auto* product : GetProductsUnlocked())
        if (auto* ofArea = dynamic_cast<const ProductInfoLockedArea*>(product); ofArea && ofArea->area == area)
            found.push_back(ofArea);
    return found;
}

// ---- What the player has seen

void ProductsManager::UpdateViewedProduct(int productId) {
    auto* product = GetProduct(productId);
    if (product && IsProductNew(*product)) savegameManager->ProductViewedList().push_back(productId);
}

bool ProductsManager::ProductHasBeenViewed(const ProductInfo& product) const {
    return IsProductUnlocked(product) && std::ranges::count(savegameManager->ProductViewedList(), product.id) > 0;
}

int ProductsManager::ProductsViewedQuantityByCategory(const CategoryRequirementsConfig& category) const {
    return CountProducts(GetProductsUnlocked(), [&](auto& product) {
        return product.categoryRequirementsConfig == &category && ProductHasBeenViewed(product);
    });
}

bool ProductsManager::CategoryHasFullyViewed(const CategoryRequirementsConfig& category) const {
    return ProductsViewedQuantityByCategory(category) == GetProductsUnlockedQuantityByCategory(category);
}

int ProductsManager::GetNewUnlockedProductsQuantity() const {
    return CountProducts(GetProductsUnlocked(), [&](auto& product) { return !ProductHasBeenViewed(product); });
}

int ProductsManager::GetNumberOfProductsInAreasNotSeen() const {
    int unseen = 0;
    for (auto& area : Service<AreasManager>().LockedAreasList())
        unseen += CountProducts(GetProductsUnlockedQuantityByArea(area.areaName),
                                [&](auto& product) { return !ProductHasBeenViewed(product); });
    return unseen;
}

// ---- Buying and selling

// The statistics split this name at the underscore, so the product's own name may have none.
static std::string ItemName(const ProductInfo& product) {
    auto name = product.productName;
    std::ranges::replace(name, '_', '-');
    auto* category = product.categoryRequirementsConfig;
    return (category ? category->categoryName : "") + "_" + name;
}

bool ProductsManager::CanBuyProduct(const ProductInfo& product) const {
    return savegameManager->Coins() >= product.productPrice;
}

std::shared_ptr<ProductBrought> ProductsManager::BuyProduct(const ProductInfo& product, const Placement& placement) {
    SavedTogether purchase(*savegameManager);
    savegameManager->Coins() -= product.productPrice;
    Service<AnalyticsService>().Analytics().RecordEvent(
        AnalyticEvents::SpendCoins(product.productPrice, ItemName(product)));
    auto owned = std::make_shared<ProductBrought>(ProductBrought{.id = ++savegameManager->CurrentProductBoughtIndex(),
                                                                 .productId = product.id,
                                                                 .tier = product.productBaseTier,
                                                                 .isPlacedInYard = true,
                                                                 .gridId = placement.gridId,
                                                                 .gridPosition = placement.gridPosition,
                                                                 .rotationAngle = placement.rotationAngle});
    savegameManager->ProductList().push_back(owned);
    Service<HappinessManagerService>().GrantHappiness(product.happinessGain);
    ThrowUpdateCoinsEvent();
    return owned;
}

// Takes the record out of the savegame, which may destroy it, and pays its selling price. Null if nothing was paid.
const ProductInfo* ProductsManager::TakeBack(const ProductBrought& owned) {
    auto* product = GetProduct(owned.productId);
    bool wasOwned =
        std::erase_if(savegameManager->ProductList(), [sold = &owned](auto& one) { return one.get() == sold; });
    if (!wasOwned || !product) return nullptr;
    savegameManager->Coins() += product->GetSellPrice(sellPercent);
    return product;
}

// The happiness is changed last, because that saves: no file holds half a sale.
void ProductsManager::SellProduct(const ProductBrought& owned) {
    if (auto* product = TakeBack(owned)) {
        Service<HappinessManagerService>().AddHappiness(-product->happinessGain, product);
        Service<AnalyticsService>().Analytics().RecordEvent(
            AnalyticEvents::EarnCoins(product->GetSellPrice(sellPercent), "ITEM_" + product->productName));
    }
    savegameManager->Save();
    ThrowUpdateCoinsEvent();
}

void ProductsManager::SellProductWithoutSubtractHappiness(const ProductBrought& owned) {
    TakeBack(owned);
    savegameManager->Save();
    ThrowUpdateCoinsEvent();
}

void ProductsManager::ThrowUpdateCoinsEvent() const {
    auto& channel = The<UpdateCoinsEvent>();
    channel.CoinsValue = savegameManager->Coins();
    channel.Fire();
}

}    // namespace game
